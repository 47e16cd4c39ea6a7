import { createExerciseNotes, saveExerciseNote } from '@/exercises/technique/exerciseNotesStore';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { NoteUpdate } from '@/records/operationTypes';

test('notes that have waited since before an update replace the old ones, also when changed once more', async () => {
  const disk = createMemoryDisk();
  const stored = { notes: {}, pending: { plank: 'хват уже', squat: '', run: 'темп' } };
  await disk.set('vandelorix.exercise-notes.v1.me', JSON.stringify(stored));
  const sent: Record<string, NoteUpdate> = {};
  const server = {
    list: async () => ({ items: [{ exercise_id: 'plank', note: 'хват' }] }),
    put: async (_: string, id: string, written: NoteUpdate) => (sent[id] = written),
  };
  const notes = createExerciseNotes(server, { disk });
  await notes.readStored('me');
  expect(notes.store.get().me?.shown).toEqual({ plank: 'хват уже', run: 'темп' });
  saveExerciseNote('me', 'run', 'темп 5:30', 'темп', notes);
  await notes.load('me');
  expect(sent).toEqual({
    plank: { note: 'хват уже' },
    squat: { note: '' },
    run: { note: 'темп 5:30', seen: ['темп'] },
  });
});

test('a text that tells of no other takes the place of the note', async () => {
  const note = 'хват';
  const server = {
    list: async () => ({ items: [{ exercise_id: 'plank', note }] }),
    put: async (_: string, __: string, written: NoteUpdate) => written,
  };
  const notes = createExerciseNotes(server, { disk: createMemoryDisk() });
  await notes.load('me');
  for (const text of ['хват уже', 'пауза']) saveExerciseNote('me', 'plank', text, undefined, notes);
  expect(notes.store.get().me?.shown).toEqual({ plank: 'пауза' });
});
