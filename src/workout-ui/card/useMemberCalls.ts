import { useMemo } from 'react';

import type { SupersetGroup } from '@/records/workoutTypes';
import type { MemberCalls, SetCalls } from '@/workout-ui/card/setCalls';

/** The callbacks of the superset's card as the rows of each member call them, by entry id. */
export function useMemberCalls(
  {
    superset,
    onToggleSet,
    onUpdateSet,
    onRemoveSet,
    onNeedWeight,
    onSetMenu,
    onEditSet,
    onEditEnd,
  }: MemberCalls & { superset: SupersetGroup },
  onFocusCell: SetCalls['onFocusCell'],
): ReadonlyMap<string, SetCalls> {
  const ids = superset.members.map(member => member.id).join(' ');
  return useMemo(
    () =>
      new Map(
        ids.split(' ').map(id => [
          id,
          {
            onFocusCell,
            onEditEnd,
            onToggle: setId => onToggleSet(id, setId),
            onUpdate: (setId, patch) => onUpdateSet(id, setId, patch),
            onRemove: setId => onRemoveSet(id, setId),
            onNeedWeight: onNeedWeight && (setId => onNeedWeight(id, setId)),
            onMenu: onSetMenu && (setId => onSetMenu(id, setId)),
            onEdit: onEditSet && (setId => onEditSet(id, setId)),
          },
        ]),
      ),
    [
      ids,
      onFocusCell,
      onToggleSet,
      onUpdateSet,
      onRemoveSet,
      onNeedWeight,
      onSetMenu,
      onEditSet,
      onEditEnd,
    ],
  );
}
