import { exercisesWord, NBSP, plural } from '@/foundation/language/russian';

/** The server takes no longer name. */
export const MAX_TEMPLATE_NAME = 120;

export const shortName = (name: string): string => name.trim().slice(0, MAX_TEMPLATE_NAME).trim();

/** "5 упражнений · 2 суперсета" */
export function setCountLine(exercises: number, supersets: number): string {
  const words = plural(supersets, 'суперсет', 'суперсета', 'суперсетов');
  return exercisesWord(exercises) + (supersets > 0 ? ` · ${supersets}${NBSP}${words}` : '');
}
