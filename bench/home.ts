import type { Line } from './line';
import { benchOpening } from './shared/section';

export const whoBenefits = 'veterans';

export default (): Promise<Line[]> =>
  benchOpening('Opening the home of 5000 workouts', {
    tab: 'Тренировка',
    text: 'Эта неделя',
    from: { path: '/more', text: 'Таймеры' },
  });
