import { memo, useCallback, useState } from 'react';

import type { SetRecord } from '@/records/workoutRecords';
import type { ExerciseView } from '@/records/workoutTypes';
import type { SampleActions } from '@/samples/cards/useSampleWorkout';
import { setValueText } from '@/training-data/workout/cardTexts';
import { ExerciseCard } from '@/workout-ui/card/ExerciseCard';
import { sameProps } from '@/workout-ui/sameProps';
import type { CardSize } from '@/workout-ui/set/setTable';
import {
  type SetAction,
  setMenuItems,
  setMenuSub,
  setMenuTitle,
} from '@/workout-ui/sheets/setMenu';
import { SetMenuSheet } from '@/workout-ui/sheets/SetMenuSheet';

interface SampleCardProps {
  view: ExerciseView;
  actions: SampleActions;
  size?: CardSize;
  editable?: boolean;
  finished?: boolean;
  folded?: boolean;
  onMenu?: (entryId: string) => void;
  onOneRm?: (exerciseId: string) => void;
}

/** An exercise card as a screen would use it: only a change of its own exercise reaches it. */
export const SampleCard = memo(function SampleCard({
  view,
  actions,
  size,
  editable = true,
  finished,
  folded = false,
  onMenu,
  onOneRm,
}: SampleCardProps) {
  const { id, replaces } = view.local;
  const [expanded, setExpanded] = useState(!folded);
  const [menuSetId, setMenuSetId] = useState<string | null>(null);
  const [editing, setEditing] = useState<string | null>(null);
  const [weightAsked, setWeightAsked] = useState<string | null>(null);
  const row = view.rows.find(other => other.set.id === menuSetId);

  const update = useCallback(
    (setId: string, patch: Partial<SetRecord>) => actions.update(id, setId, patch),
    [actions, id],
  );
  const toggle = useCallback((setId: string) => actions.toggle(id, setId), [actions, id]);
  const remove = useCallback((setId: string) => actions.remove(id, setId), [actions, id]);
  const endEdit = useCallback(() => setEditing(null), []);
  const askWeight = useCallback((setId: string) => {
    setWeightAsked(setId);
    setTimeout(() => setWeightAsked(null), 400);
  }, []);

  function act(action: SetAction) {
    if (!row) return;
    const setId = row.set.id;
    setMenuSetId(null);
    if (action === 'remove') remove(setId);
    else if (action === 'edit') setTimeout(() => setEditing(setId), 350);
    else if (action === 'warmup' || action === 'working') update(setId, { set_type: action });
    else toggle(setId);
  }

  return (
    <>
      <ExerciseCard
        view={view}
        size={size}
        editable={editable}
        finished={finished}
        expanded={expanded}
        onToggleExpanded={() => setExpanded(!expanded)}
        ghost
        current={view.rows.some(other => other.active)}
        replaced={replaces}
        editingSetId={editing}
        focusWeightSetId={weightAsked}
        onUpdateSet={update}
        onToggleSet={toggle}
        onAddSet={() => actions.add(id)}
        onRemoveSet={remove}
        onSetMenu={setMenuSetId}
        onEditSet={setEditing}
        onEditEnd={endEdit}
        onMenu={() => onMenu?.(id)}
        onIntensity={intensity_level =>
          actions.change(id, () => ({ intensity_level, intensity_source: 'user' }))
        }
        onOneRm={() => onOneRm?.(view.local.exercise_id)}
        onTechnique={view.exercise && (() => undefined)}
        onNeedWeight={askWeight}
      />
      <SetMenuSheet
        menu={
          row
            ? {
                title: setMenuTitle({ n: row.workingNumber, value: setValueText(view, row.set) }),
                sub: setMenuSub({
                  exercise: view.exercise?.name ?? 'Упражнение',
                  done: row.done,
                  active: row.active,
                }),
                items: setMenuItems({
                  done: row.done,
                  canLog: true,
                  finished: finished ?? false,
                  setType: row.set.set_type,
                }),
              }
            : null
        }
        onAction={act}
        onClose={() => setMenuSetId(null)}
      />
    </>
  );
}, sameProps('view'));
