/** A workout that a coach has just finished for an athlete. */
export interface CoachFinishNotice {
  profileId: string;
  workoutId: string;
  /** The name of the athlete's diary. */
  name: string;
}

let finished: CoachFinishNotice | null = null;
let undo: CoachFinishNotice | null = null;

/** Tells the home screen, which shows the notice once. */
export function notifyCoachFinished(notice: CoachFinishNotice): void {
  finished = notice;
}

export function takeFinishNotice(): CoachFinishNotice | null {
  const notice = finished;
  finished = null;
  return notice;
}

/** Tells the athlete's screen, which then goes on with the workout. */
export function requestUndo(notice: CoachFinishNotice): void {
  undo = notice;
}

export function takeUndo(profileId: string): CoachFinishNotice | null {
  if (undo?.profileId !== profileId) return null;
  const notice = undo;
  undo = null;
  return notice;
}
