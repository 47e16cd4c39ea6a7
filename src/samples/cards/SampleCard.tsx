/*
 * Connects one exercise view to the real `EntryCard` and its set menu. Changes to the workout go
 * out through `actions`, and the new state comes back as `view`; what is open, edited or focused
 * stays in local state. `cardActions` translates the card's callbacks into these two kinds of
 * change, and `act` does the same for the menu's choices.
 */
import { memo, useMemo, useState } from 'react';

import type { ExerciseView } from '@/records/workoutTypes';
import type { SampleActions } from '@/samples/cards/useSampleWorkout';
import { setValueText } from '@/training-data/workout/cardTexts';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { EntryCard } from '@/workout-ui/card/EntryCard';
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
  /**
   * Called with the entry's id, whereas `onOneRm` gets the id of the exercise.
   */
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
  const { id, exercise_id, replaces } = view.local;
  // `folded` sets the starting state alone; afterwards the card opens and closes by `toggleCard`.
  const [expanded, setExpanded] = useState(!folded);
  // Keeps the id instead of the row, so the menu is built from the current data on each render.
  const [menuSetId, setMenuSetId] = useState<string | null>(null);
  const [editing, setEditing] = useState<string | null>(null);
  const [weightAsked, setWeightAsked] = useState<string | null>(null);
  // Undefined when no menu is asked for or the set has since gone from the view; the sheet then
  // gets a null menu.
  const row = view.rows.find(other => other.set.id === menuSetId);

  // The memo keeps the callbacks' identity between renders. State setters are stable in React, so
  // they need not be among the dependencies.
  const cardActions = useMemo(
    (): CardActions => ({
      tick: actions.toggle,
      updateSet: actions.update,
      removeSet: actions.remove,
      addSet: actions.add,
      // The change ignores the entry's current value and records the user as the source along with
      // the new level.
      setIntensity: (entryId, intensity_level) =>
        actions.change(entryId, () => ({ intensity_level, intensity_source: 'user' })),
      // The entry id is unused, since this card holds a single exercise.
      askWeight(_, setId) {
        setWeightAsked(setId);
        // Clears the request after 400 ms. Otherwise asking for the same set twice would store the
        // same id again, and React would see no change to pass on to the card.
        setTimeout(() => setWeightAsked(null), 400);
      },
      openSetMenu: (_, setId) => setMenuSetId(setId),
      editSet: (_, setId) => setEditing(setId),
      endEdit: () => setEditing(null),
      openMenu: onMenu,
      openOneRm: () => onOneRm?.(exercise_id),
      openTechnique: () => undefined,
      // The functional form reads the latest value, so `expanded` can stay out of the memo's
      // dependencies.
      toggleCard: () => setExpanded(now => !now),
    }),
    [actions, exercise_id, onMenu, onOneRm],
  );

  // Maps a menu choice to a change: `remove` deletes the set, `edit` opens editing, and `warmup`
  // or `working` becomes the set's type, so `warmup` sends `{ set_type: 'warmup' }`. Any other
  // action toggles the set.
  function act(action: SetAction) {
    if (!row) return;
    // Held in a constant because the delayed edit below runs when the menu's id is already null.
    const setId = row.set.id;
    // Closes the menu before acting. Editing then starts 350 ms later, so it does not begin in the
    // same moment as the sheet closes.
    setMenuSetId(null);
    if (action === 'remove') actions.remove(id, setId);
    else if (action === 'edit') setTimeout(() => setEditing(setId), 350);
    else if (action === 'warmup' || action === 'working')
      actions.update(id, setId, { set_type: action });
    else actions.toggle(id, setId);
  }

  return (
    <>
      <EntryCard
        view={view}
        actions={cardActions}
        size={size}
        editable={editable}
        finished={finished}
        expanded={expanded}
        foldable
        ghost
        current={view.rows.some(other => other.active)}
        replaced={replaces}
        editingSetId={editing}
        focusWeightSetId={weightAsked}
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
