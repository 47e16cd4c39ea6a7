import { cutTo, LONGEST } from '@/foundation/language/longest';
import type { LocalWorkout } from '@/records/workoutTypes';

/**
 * The coach's comment when `note` was written where `seen` stood and `present` stands by now. What
 * somebody else has written since stays above the new text.
 */
export function withUnseen(
  note: string | null,
  seen: string | null,
  present: string | null,
): string | null {
  if (note === seen) return present;
  if (!present || present === seen) return note;
  const added = seen && note?.startsWith(`${seen}\n`) ? note.slice(seen.length + 1) : note;
  const isThere = !added || `\n${present}\n`.includes(`\n${added}\n`);
  return isThere ? present : cutTo(`${present}\n${added}`, LONGEST.joinedNotes);
}

/** True while a comment that was written on this phone is still to be sent. */
export const hasOwnNote = ({ coachNoteSeen, coachNoteWritten }: LocalWorkout) =>
  coachNoteSeen !== undefined || coachNoteWritten === true;

/** The coach writes a comment on this phone. */
export const withNote = (workout: LocalWorkout, note: string | null): LocalWorkout => ({
  ...workout,
  coach_note: note,
  coachNoteSeen: hasOwnNote(workout) ? (workout.coachNoteSeen ?? null) : workout.coach_note,
});

type Note = Pick<LocalWorkout, 'coach_note' | 'coachNoteSeen' | 'coachNoteWritten'>;

/** `coach_note` beside the server's: one that the server hasn't got is still to be sent. */
const beside = (coach_note: string | null, theirs: string | null): Note => ({
  coach_note,
  coachNoteSeen: coach_note === theirs ? undefined : theirs,
  coachNoteWritten: undefined,
});

/** The comment after the server has taken `theirs` from this phone: one written since then stays. */
export const noteAfter = (local: LocalWorkout, theirs: string | null = null): Note =>
  beside(hasOwnNote(local) ? local.coach_note : theirs, theirs);

/** The comment after a conflict: the server's, and below it what was written on this phone. */
export function noteBelow(local: LocalWorkout, theirs: string | null): Note {
  if (!hasOwnNote(local)) return beside(theirs, theirs);
  return beside(withUnseen(local.coach_note, local.coachNoteSeen ?? null, theirs), theirs);
}
