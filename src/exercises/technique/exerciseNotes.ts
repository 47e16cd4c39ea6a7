import { membersOf, parseStored } from '@/foundation/store/storedValue';

/** By exercise id; an empty text is no note. */
export type ExerciseNotes = Readonly<Record<string, string>>;

/** In UTF-16 units, as the note field counts. */
export const NOTE_MAX = 2000;

export function cleanNote(text: string): string {
  return text.trim().slice(0, NOTE_MAX);
}

/** Both notes, one under the other. */
export function joinNotes(first: string, second: string): string {
  return first === second ? first : cleanNote(`${first}\n${second}`);
}

/**
 * The note after the user has changed `base` to `typed`. Text that has come in above `base`
 * meanwhile stays.
 */
export function withTyped(now: string, base: string, typed: string): string {
  if (now === base) return typed;
  if (!base) return joinNotes(now, typed);
  return now.endsWith(`\n${base}`) ? now.slice(0, -base.length) + typed : typed;
}

export function mergeNotes(base: ExerciseNotes, overrides: ExerciseNotes): ExerciseNotes {
  const merged = { ...base, ...overrides };
  for (const [exerciseId, note] of Object.entries(overrides)) if (!note) delete merged[exerciseId];
  return merged;
}

export interface StoredExerciseNotes {
  notes: ExerciseNotes;
  /** An empty text asks for the note to be deleted. */
  pending: ExerciseNotes;
}

export function parseStoredNotes(text: string | null | undefined): StoredExerciseNotes | null {
  return readStoredNotes(parseStored(text));
}

export function readStoredNotes(stored: unknown): StoredExerciseNotes | null {
  if (stored === null) return null;
  const { notes, pending } = membersOf(stored);
  return { notes: noteMap(notes), pending: noteMap(pending) };
}

function noteMap(value: unknown): ExerciseNotes {
  const notes = membersOf(value);
  return Object.values(notes).every(note => typeof note === 'string')
    ? (notes as ExerciseNotes)
    : {};
}
