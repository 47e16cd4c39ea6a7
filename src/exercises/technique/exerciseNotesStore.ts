import {
  listExerciseNotesProfilesProfileIdExerciseNotesGet,
  putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut,
} from '@/api/operations';
import type { RequestOptions } from '@/api/transport';
import { quotedExercise } from '@/engine/exerciseNameService';
import { cleanNote, mergeNotes, notesFromStored } from '@/exercises/technique/userExerciseNotes';
import type { UserExerciseNotes } from '@/exercises/technique/userExerciseNotes';
import { createDiaryStore, type DiaryStoreTools } from '@/foundation/store/diaryStore';
import { membersOf } from '@/foundation/store/storedValue';
import { mapValues } from '@/foundation/store/waitingChanges';
import type { Items, NoteUpdate } from '@/records/operationTypes';
import { mergedText } from '@/training-data/workout/mergedText';

interface NotesServer {
  list: (diaryId: string) => Promise<Items<{ exercise_id: string; note: string }>>;
  put: (
    diaryId: string,
    exerciseId: string,
    written: NoteUpdate,
    options?: RequestOptions,
  ) => Promise<{ note?: string | null }>;
}

const appServer: NotesServer = {
  list: listExerciseNotesProfilesProfileIdExerciseNotesGet,
  put: putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut,
};

/** Each diary's own notes on exercises. A change belongs to its exercise; an empty text deletes the note. */
export function createExerciseNotes(server = appServer, phone: DiaryStoreTools = {}) {
  return createDiaryStore<UserExerciseNotes, NoteUpdate>(
    {
      key: 'vandelorix.exercise-notes.v1.',
      empty: {},
      apply: (notes, { note, seen }, exerciseId) => {
        const joined = seen ? mergedText(note, seen, notes[exerciseId] ?? '') : note;
        return mergeNotes(notes, { [exerciseId]: joined });
      },
      async fetch(diaryId) {
        const { items } = await server.list(diaryId);
        return Object.fromEntries(items.map(item => [item.exercise_id, item.note]));
      },
      async send(diaryId, written, exerciseId, _, options) {
        const saved = await server.put(diaryId, exerciseId, written, options);
        return notes => mergeNotes(notes, { [exerciseId]: saved.note ?? '' });
      },
      without: (written, { seen }) => ({
        ...written,
        seen: seen && written.seen && [...seen, ...written.seen],
      }),
      told: ({ note }, exerciseId) => {
        const name = quotedExercise(exerciseId);
        return note
          ? `Заметка к упражнению${name}: «${note}»`
          : `Удаление заметки к упражнению${name}`;
      },
      read(stored) {
        const record = notesFromStored(stored);
        if (!record) return null;
        const isKnown = membersOf(stored).notes !== undefined;
        return {
          known: isKnown ? record.notes : null,
          pending: mapValues(record.pending, note => ({ note })),
        };
      },
      write: ({ known, pending }) => ({
        ...(known && { notes: known }),
        pending: mapValues(pending, ({ note }) => note),
      }),
    },
    phone,
  );
}

export const exerciseNotesStore = createExerciseNotes();

/**
 * `base` is the note that the text was made of; left out, it is the present one. Does nothing when only the white
 * space around it differs.
 */
export function saveExerciseNote(
  diaryId: string,
  exerciseId: string,
  text: string,
  base?: string,
  notes = exerciseNotesStore,
): void {
  const origin = base ?? notes.store.get()[diaryId]?.shown[exerciseId] ?? '';
  const save = () => {
    const state = notes.store.get()[diaryId];
    const now = state?.shown[exerciseId] ?? '';
    const note = mergedText(cleanNote(text, origin), [origin], now);
    if (!state?.pending[exerciseId] && note === now) return;
    notes.change(diaryId, exerciseId, (unsent, found) => ({
      note,
      seen: unsent && !unsent.seen ? undefined : [found[exerciseId] ?? ''],
    }));
  };
  // Until the phone's own record is read, the field is empty: what is typed by then joins the note.
  if (notes.store.get()[diaryId]) save();
  else void notes.readStored(diaryId).then(save);
}
