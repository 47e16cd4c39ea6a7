import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { membersOf, parseStored } from '@/foundation/store/storedValue';

/** By exercise id; an empty text is no note. */
export type UserExerciseNotes = Readonly<Record<string, string>>;

/** In UTF-16 units, as the note field counts. */
export const NOTE_MAX = MAX_LENGTH.note;

/** `base` is the note that the text was made from: one that others have made longer isn't cut. */
export function cleanNote(text: string, base = ''): string {
  return text.trim().slice(0, Math.max(NOTE_MAX, base.length));
}

export function mergeNotes(
  base: UserExerciseNotes,
  overrides: UserExerciseNotes,
): UserExerciseNotes {
  const merged = { ...base, ...overrides };
  for (const [exerciseId, note] of Object.entries(overrides)) if (!note) delete merged[exerciseId];
  return merged;
}

export interface StoredExerciseNotes {
  notes: UserExerciseNotes;
  /** An empty text asks for the note to be deleted. */
  pending: UserExerciseNotes;
}

export function parseStoredNotes(text: string | null | undefined): StoredExerciseNotes | null {
  return notesFromStored(parseStored(text));
}

export function notesFromStored(stored: unknown): StoredExerciseNotes | null {
  if (stored === null) return null;
  const { notes, pending } = membersOf(stored);
  return { notes: noteMap(notes), pending: noteMap(pending) };
}

function noteMap(value: unknown): UserExerciseNotes {
  const notes = membersOf(value);
  return Object.values(notes).every(note => typeof note === 'string')
    ? (notes as UserExerciseNotes)
    : {};
}
