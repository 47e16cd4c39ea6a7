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
import { createDiaryStore, type StorePhone } from '@/foundation/store/diaryStore';
import { refusedStatus } from '@/foundation/store/failures';
import { membersOf } from '@/foundation/store/storedValue';
import type { Items } from '@/records/operationTypes';

interface NotesServer {
  list: (diaryId: string) => Promise<Items<{ exercise_id: string; note: string }>>;
  put: (diaryId: string, exerciseId: string, note: string) => Promise<{ note?: string | null }>;
}

const appServer: NotesServer = {
  list: listExerciseNotesProfilesProfileIdExerciseNotesGet,
  put: (diaryId, exerciseId, note) =>
    putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut(diaryId, exerciseId, { note }),
};

/** Each diary's own notes on exercises. A change belongs to its exercise; an empty text deletes the note. */
export function createExerciseNotes(server = appServer, phone: StorePhone = {}) {
  return createDiaryStore<ExerciseNotes, string>(
    {
      key: 'vandelorix.exercise-notes.v1.',
      empty: {},
      apply: (notes, note, exerciseId) => mergeNotes(notes, { [exerciseId]: note }),
      async fetch(diaryId) {
        const { items } = await server.list(diaryId);
        return Object.fromEntries(items.map(item => [item.exercise_id, item.note]));
      },
      async send(diaryId, note, exerciseId) {
        const saved = await server.put(diaryId, exerciseId, note);
        return notes => mergeNotes(notes, { [exerciseId]: saved.note ?? '' });
      },
      // Only a final refusal drops a note: a busy server or an ended session must not cost the
      // text.
      refused: ({ status }) => refusedStatus(status),
      // A note written on a new phone before the server has told its own is added to that one.
      ontoUnseen: (notes, note, exerciseId) => joinNotes(notes[exerciseId] ?? '', note),
      read(stored) {
        const record = readStoredNotes(stored);
        const isKnown = membersOf(stored).notes !== undefined;
        return record && { known: isKnown ? record.notes : null, pending: record.pending };
      },
      write: ({ known, shown, pending }) => ({ ...(known && { notes: shown }), pending }),
    },
    phone,
  );
}

export const exerciseNotesStore = createExerciseNotes();

/** `base` is the note that the text was made of. Does nothing when only the white space around it differs. */
export function saveExerciseNote(
  diaryId: string,
  exerciseId: string,
  text: string,
  base: string,
  notes = exerciseNotesStore,
): void {
  const save = () => {
    const state = notes.store.get()[diaryId];
    const now = state?.shown[exerciseId] ?? '';
    const note = cleanNote(withTyped(now, base, cleanNote(text)));
    const isPending = state?.pending[exerciseId] !== undefined;
    if (isPending || note !== now) notes.change(diaryId, exerciseId, note);
  };
  // Until the phone's own record is read, the field is empty: what is typed by then joins the note.
  if (notes.store.get()[diaryId]) save();
  else void notes.readStored(diaryId).then(save);
}
