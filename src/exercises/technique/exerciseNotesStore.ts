import {
  listExerciseNotesProfilesProfileIdExerciseNotesGet,
  putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut,
} from '@/api/operations';
import {
  cleanNote,
  joinNotes,
  mergeNotes,
  readStoredNotes,
  withTyped,
} from '@/exercises/technique/exerciseNotes';
import type { ExerciseNotes } from '@/exercises/technique/exerciseNotes';
import { createDiaryStore } from '@/foundation/store/diaryStore';
import { membersOf } from '@/foundation/store/storedValue';

/** Each diary's own notes on exercises. A change belongs to its exercise; an empty text deletes the note. */
export const exerciseNotesStore = createDiaryStore<ExerciseNotes, string>({
  key: 'vandelorix.exercise-notes.v1.',
  empty: {},
  apply: (notes, note, exerciseId) => mergeNotes(notes, { [exerciseId]: note }),
  async fetch(diaryId) {
    const { items } = await listExerciseNotesProfilesProfileIdExerciseNotesGet(diaryId);
    return Object.fromEntries(items.map(item => [item.exercise_id, item.note]));
  },
  async send(diaryId, note, exerciseId) {
    const saved = await putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut(
      diaryId,
      exerciseId,
      { note },
    );
    return notes => mergeNotes(notes, { [exerciseId]: saved.note ?? '' });
  },
  // Written on a new phone before the server has answered, a note joins the one that it has.
  ontoUnseen: (notes, note, exerciseId) => joinNotes(notes[exerciseId] ?? '', note),
  read(stored) {
    const record = readStoredNotes(stored);
    const isKnown = membersOf(stored).notes !== undefined;
    return record && { known: isKnown ? record.notes : null, pending: record.pending };
  },
  write: ({ known, shown, pending }) => ({ ...(known && { notes: shown }), pending }),
});

/** `base` is the note that the text was made of. Does nothing when only the white space around it differs. */
export function saveExerciseNote(
  diaryId: string,
  exerciseId: string,
  text: string,
  base: string,
): void {
  const state = exerciseNotesStore.store.get()[diaryId];
  const now = state?.shown[exerciseId] ?? '';
  const note = cleanNote(withTyped(now, base, cleanNote(text)));
  const isPending = state?.pending[exerciseId] !== undefined;
  if (!isPending && note === now) return;
  exerciseNotesStore.change(diaryId, exerciseId, note);
}
