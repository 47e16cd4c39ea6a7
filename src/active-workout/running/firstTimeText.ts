import { NBSP, plural } from '@/foundation/language/russian';

/** For who has never lifted the weight that he is to type. */
export function firstTimeText(reps: number): string {
  const times = reps + NBSP + plural(reps, 'повтор', 'повтора', 'повторов');
  return `Выберите вес, с${NBSP}которым сможете сделать ${times} с${NBSP}запасом.`;
}
