/**
 * Answers the screen that has opened the exercise picker and waits for the chosen ids; there is one
 * at most.
 */
let answer: ((exerciseIds: string[]) => void) | null = null;

/** Gives the chosen exercises; an empty list when nothing was chosen. */
export function requestExercisePick(): Promise<string[]> {
  resolveExercisePick([]);
  return new Promise(resolve => {
    answer = resolve;
  });
}

export function resolveExercisePick(exerciseIds: string[]): void {
  const waiting = answer;
  answer = null;
  waiting?.(exerciseIds);
}
