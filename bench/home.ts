import type { Line } from './line';
import { measureOpening } from './shared/section';

export const serves = 'veterans';

export default (): Promise<Line[]> =>
  measureOpening('Opening the home of 5000 workouts', {
    tab: 'Тренировка',
    text: 'Эта неделя',
    from: { path: '/more', text: 'Таймеры' },
  });
