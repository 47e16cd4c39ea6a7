import { useRouter } from 'expo-router';
import { memo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { ExerciseActions } from '@/exercise-picker/ExerciseActions';
import { ExerciseCreateSheet } from '@/exercise-picker/ExerciseCreateSheet';
import { TechniqueSheet } from '@/exercises/technique/TechniqueSheet';

/** The sheet that lies over the picker. */
export type OpenSheet =
  | { type: 'create'; name: string }
  | { type: 'technique'; exerciseId: string }
  | { type: 'actions'; exerciseId: string };

interface PickerSheetsProps {
  open: OpenSheet | null;
  onChange: (change: (now: OpenSheet | null) => OpenSheet | null) => void;
  onCreated: (exerciseId: string) => void;
  onArchived: (exerciseId: string) => void;
}

export const PickerSheets = memo(function PickerSheets({
  open,
  onChange,
  onCreated,
  onArchived,
}: PickerSheetsProps) {
  const router = useRouter();
  const techniqueId = open?.type === 'technique' ? open.exerciseId : null;
  const technique = useWorkout(store => techniqueId && store.catalogById.get(techniqueId));
  const close = () => onChange(() => null);
  const openProgress = (id: string) => router.push({ pathname: '/exercise', params: { id } });
  return (
    <>
      <ExerciseCreateSheet
        visible={open?.type === 'create'}
        initialName={open?.type === 'create' ? open.name : ''}
        onClose={close}
        onCreated={({ id }) => onCreated(id)}
      />
      <TechniqueSheet
        exercise={technique || null}
        onClose={close}
        onProgress={({ id }) => openProgress(id)}
        showFavorite
      />
      <ExerciseActions
        exerciseId={open?.type === 'actions' ? open.exerciseId : null}
        onClose={close}
        onProgress={openProgress}
        onArchived={id => {
          close();
          onArchived(id);
        }}
      />
    </>
  );
});
