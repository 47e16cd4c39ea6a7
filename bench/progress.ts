import type { Line } from './line';
import { benchOpeningAndSwipe } from './shared/section';

export const whoBenefits = 'veterans';

export default (): Promise<Line[]> =>
  benchOpeningAndSwipe({
    tab: 'Прогресс',
    text: 'Рост силы',
    swipeAt: 600,
    second: page => page.getByRole('tab', { name: 'Тело', selected: true }),
    names: {
      opening: 'Opening the progress of 5000 workouts',
      swipe: 'Dropped frames of a swipe between sections',
    },
  });
