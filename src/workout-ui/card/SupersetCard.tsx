import { memo, useMemo } from 'react';

import type { SetRecord } from '@/records/workoutRecords';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { RoundsCard, type RoundsCardLook } from '@/workout-ui/card/RoundsCard';
import { sameProps } from '@/workout-ui/sameProps';

interface SupersetCardProps extends RoundsCardLook {
  onToggleExpanded?: () => void;
  onToggleSet: (entryId: string, setId: string) => void;
  onUpdateSet: (entryId: string, setId: string, patch: Partial<SetRecord>) => void;
  onRemoveSet: (entryId: string, setId: string) => void;
  onNeedWeight?: (entryId: string, setId: string) => void;
  onSetMenu?: (entryId: string, setId: string) => void;
  onEditSet?: (entryId: string, setId: string) => void;
  onEditEnd?: () => void;
  onSetLayout?: (entryId: string, setId: string, y: number) => void;
  onAddRound: () => void;
  onMenu: () => void;
  onTechnique?: (entryId: string) => void;
}

/** The card of a superset for who has callbacks of that one superset. */
export const SupersetCard = memo(
  function SupersetCard({
    onToggleExpanded,
    onToggleSet,
    onUpdateSet,
    onRemoveSet,
    onNeedWeight,
    onSetMenu,
    onEditSet,
    onEditEnd,
    onSetLayout,
    onAddRound,
    onMenu,
    onTechnique,
    ...card
  }: SupersetCardProps) {
    const actions = useMemo(
      (): CardActions => ({
        tick: onToggleSet,
        updateSet: onUpdateSet,
        removeSet: onRemoveSet,
        askWeight: onNeedWeight,
        openSetMenu: onSetMenu,
        editSet: onEditSet,
        endEdit: onEditEnd,
        setLaidOut: onSetLayout,
        addSet: onAddRound,
        addRound: onAddRound,
        openMenu: onMenu,
        openTechnique: onTechnique,
        toggleCard: onToggleExpanded,
        setIntensity: () => undefined,
      }),
      [
        onToggleExpanded,
        onToggleSet,
        onUpdateSet,
        onRemoveSet,
        onNeedWeight,
        onSetMenu,
        onEditSet,
        onEditEnd,
        onSetLayout,
        onAddRound,
        onMenu,
        onTechnique,
      ],
    );
    return <RoundsCard {...card} foldable={onToggleExpanded !== undefined} actions={actions} />;
  },
  sameProps('superset', 'views', 'restWindow'),
);
