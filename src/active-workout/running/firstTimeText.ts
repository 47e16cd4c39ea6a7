import { NBSP, plural, typo } from '@/foundation/language/russian';

/** Tells somebody who has never done the exercise how to choose the weight. */
export function firstTimeText(reps: number): string {
  const times = reps + NBSP + plural(reps, 'повтор', 'повтора', 'повторов');
  return typo(`Выберите вес, с которым сможете сделать ${times} с запасом.`);
}
