import {
  listExerciseNotesProfilesProfileIdExerciseNotesGet,
  putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut,
} from '@/api/operations';
import { cleanNote, mergeNotes, readStoredNotes } from '@/exercises/technique/exerciseNotes';
import type { ExerciseNotes } from '@/exercises/technique/exerciseNotes';
import { createDiaryStore } from '@/foundation/store/diaryStore';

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
  read(stored) {
    const record = readStoredNotes(stored);
    return record && { known: record.notes, pending: record.pending };
  },
  write: ({ shown, pending }) => ({ notes: shown, pending }),
});

/** Does nothing when only the white space around the note differs. */
export function saveExerciseNote(diaryId: string, exerciseId: string, text: string): void {
  const note = cleanNote(text);
  const state = exerciseNotesStore.store.get()[diaryId];
  const isPending = state?.pending[exerciseId] !== undefined;
  if (!isPending && note === (state?.shown[exerciseId] ?? '')) return;
  exerciseNotesStore.change(diaryId, exerciseId, note);
}
