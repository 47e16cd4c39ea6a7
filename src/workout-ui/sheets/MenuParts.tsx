import { NBSP, typo } from '@/foundation/language/russian';
import { announce } from '@/platform/accessibility';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';
import { SheetHead } from '@/workout-ui/sheets/SheetHead';
import { SheetRemark } from '@/workout-ui/sheets/SheetRemark';
import type { MovePlace } from '@/workout-ui/sheets/swapModel';
import { removalPrompt } from '@/workout-ui/sheets/weightStepTexts';

interface MoveRowsProps {
  place: MovePlace | null;
  /** What moves, in the accusative. */
  what: string;
  onMove?: (delta: -1 | 1) => void;
}

/** The sheet stays open after a move, because an exercise is often moved by more than one place. */
export function MoveRows({ place, what, onMove }: MoveRowsProps) {
  if (!place || !onMove || place.count < 2) return null;
  const { index, count } = place;
  const move = (delta: -1 | 1) => () => {
    onMove(delta);
    announce(`${index + delta + 1}${NBSP}из${NBSP}${count}`);
  };
  const first = index <= 0;
  const last = index >= count - 1;
  return (
    <>
      <MenuRow
        icon="up"
        label="Выше"
        disabled={first}
        note={first ? null : place.up}
        hint={`Переставить ${what} выше в тренировке`}
        onPress={move(-1)}
      />
      <MenuRow
        icon="down"
        label="Ниже"
        disabled={last}
        note={last ? null : place.down}
        hint={`Переставить ${what} ниже в тренировке`}
        onPress={move(1)}
      />
    </>
  );
}

export function DragHint({ text }: { text: string | null | undefined }) {
  return text ? <SheetRemark>{typo(text)}</SheetRemark> : null;
}

interface RemoveExerciseProps {
  name: string;
  /** Some of its sets are done and would be lost. */
  logged: boolean;
  onCancel: () => void;
  onConfirm: () => void;
}

export function RemoveExercise({ name, logged, onCancel, onConfirm }: RemoveExerciseProps) {
  const { title, sub } = removalPrompt(name, logged);
  return (
    <>
      <SheetHead title={title} sub={sub} />
      <MenuRow icon="close" label="Отмена" onPress={onCancel} />
      <MenuRow icon="remove" label="Убрать" danger onPress={onConfirm} />
    </>
  );
}
