import { NBSP, plural, typo } from '@/foundation/language/russian';

/** For who has never lifted the weight that he is to type. */
export function firstTimeText(reps: number): string {
  const times = reps + NBSP + plural(reps, 'повтор', 'повтора', 'повторов');
  return typo(`Выберите вес, с которым сможете сделать ${times} с запасом.`);
}
