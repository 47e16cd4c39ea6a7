import { truncate, MAX_LENGTH } from '@/foundation/language/maxLength';
import type { LocalWorkout } from '@/records/workoutTypes';
import { mergedText } from '@/training-data/workout/mergedText';

/**
 * Merges two edits of the coach's comment: `note` was written over `seen`, and meanwhile somebody else has
 * made `present` of it. What he has added stays.
 */
export function mergedNoteText(
  note: string | null,
  seen: string | null,
  present: string | null,
): string | null {
  if (note === seen || note === present) return present;
  if (!present || present === seen) return note;
  return truncate(mergedText(note ?? '', [seen ?? ''], present), MAX_LENGTH.joinedNotes) || null;
}

/** True while a comment that was written on this phone is still to be sent. */
export const hasUnsentNote = ({ coachNoteSeen }: Pick<LocalWorkout, 'coachNoteSeen'>) =>
  coachNoteSeen !== undefined;

/** The coach writes a comment on this phone. */
export const withNote = (workout: LocalWorkout, note: string | null): LocalWorkout => ({
  ...workout,
  coach_note: note,
  coachNoteSeen: hasUnsentNote(workout) ? workout.coachNoteSeen : workout.coach_note,
});

type Note = Pick<LocalWorkout, 'coach_note' | 'coachNoteSeen'>;

/** `coach_note` beside the server's: one that the server hasn't got is still to be sent. */
const beside = (coach_note: string | null, theirs: string | null): Note => ({
  coach_note,
  coachNoteSeen: coach_note === theirs ? undefined : theirs,
});

/** The comment after the server has taken `theirs` from this phone: one written since then stays. */
export const rebasedNote = (local: Note, theirs: string | null = null): Note =>
  beside(hasUnsentNote(local) ? local.coach_note : theirs, theirs);

/** The comment of two copies: that of the newer one, and below it what was written in `local`. */
export function mergedNote(local: Note, { coach_note, coachNoteSeen }: Note): Note {
  if (local.coachNoteSeen === undefined) return { coach_note, coachNoteSeen };
  return beside(mergedNoteText(local.coach_note, local.coachNoteSeen, coach_note), coach_note);
}
