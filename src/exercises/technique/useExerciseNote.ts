import { useEffect } from 'react';

import { exerciseNotesStore, saveExerciseNote } from '@/exercises/technique/exerciseNotesStore';
import { useStore } from '@/foundation/store/useStore';
import { useVandelorix } from '@/session/useVandelorix';

export interface ExerciseNote {
  note: string;
  canEdit: boolean;
  /**
   * Saves for the diary and the exercise that were shown when this function was made. `base` is the
   * note that the text was made from; left out, the text replaces the present one.
   */
  save: (text: string, base?: string) => void;
}

/** The selected diary's own note on an exercise. */
export function useExerciseNote(exerciseId: string | null): ExerciseNote {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const canEdit = useVandelorix(session => session.canEdit);
  const note = useStore(exerciseNotesStore.store, all =>
    diaryId && exerciseId ? (all[diaryId]?.shown[exerciseId] ?? '') : '',
  );

  useEffect(() => {
    if (diaryId && exerciseId) void exerciseNotesStore.load(diaryId);
  }, [diaryId, exerciseId]);

  return {
    note,
    canEdit,
    save(text, base) {
      if (diaryId && exerciseId && canEdit) saveExerciseNote(diaryId, exerciseId, text, base);
    },
  };
}
