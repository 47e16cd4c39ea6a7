import { useRouter } from 'expo-router';

import { useWorkout } from '@/engine/useWorkout';
import { ExerciseActionSheet } from '@/exercise-picker/ExerciseActionSheet';
import { ExerciseCreateSheet } from '@/exercise-picker/ExerciseCreateSheet';
import { TechniqueSheet } from '@/exercises/technique/TechniqueSheet';

/** The sheet that lies over the picker. */
export type OpenSheet =
  | { type: 'create'; name: string }
  | { type: 'technique'; exerciseId: string }
  | { type: 'actions'; exerciseId: string };

interface PickerSheetsProps {
  open: OpenSheet | null;
  onClose: () => void;
  onCreated: (exerciseId: string) => void;
  onArchived: (exerciseId: string) => void;
}

export function PickerSheets({ open, onClose, onCreated, onArchived }: PickerSheetsProps) {
  const router = useRouter();
  const techniqueId = open?.type === 'technique' ? open.exerciseId : null;
  const technique = useWorkout(store => techniqueId && store.catalogById.get(techniqueId));
  const openProgress = (id: string) => router.push({ pathname: '/exercise', params: { id } });
  return (
    <>
      <ExerciseCreateSheet
        visible={open?.type === 'create'}
        initialName={open?.type === 'create' ? open.name : ''}
        onClose={onClose}
        onCreated={({ id }) => onCreated(id)}
      />
      <TechniqueSheet
        exercise={technique || null}
        onClose={onClose}
        onProgress={({ id }) => openProgress(id)}
        showFavorite
      />
      <ExerciseActionSheet
        exerciseId={open?.type === 'actions' ? open.exerciseId : null}
        onClose={onClose}
        onProgress={openProgress}
        onArchived={id => {
          onClose();
          onArchived(id);
        }}
      />
    </>
  );
}
