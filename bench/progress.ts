import type { Line } from './line';
import { measureSection } from './shared/section';

export const serves = 'veterans';

export default (): Promise<Line[]> =>
  measureSection({
    tab: 'Прогресс',
    text: 'Рост силы',
    swipeAt: 600,
    names: {
      opening: 'Opening the progress of 5000 workouts',
      swipe: 'Dropped frames of a swipe between sections',
    },
  });
