/** One waiting screen at most: it asks, opens the exercise picker and gets the ids that the user chose. */
let answer: ((exerciseIds: string[]) => void) | null = null;

/** An empty list: nothing was chosen. */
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
