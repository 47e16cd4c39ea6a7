import { useMemo, useState } from 'react';

import { useFixedRestS, useUnits } from '@/foundation/settings/useAppSettings';
import type { SetCardModel } from '@/sets/library/setLibrary';
import {
  NO_PREVIEW_CHANGES,
  type PreviewChanges,
  workingEntries,
} from '@/sets/preview/previewChanges';
import { previewRows, rowDetails } from '@/sets/preview/previewRows';
import { recoveryNotice } from '@/sets/preview/recoveryNotice';
import type { SetsData } from '@/sets/useSetsData';
import { recoveringItems, templateMuscles } from '@/training-data/library/templateResolution';

const NOBODY_TIRED: ReadonlySet<string> = new Set();

/** A template as it would be started now: with the user's weights, and without what he has exchanged or left out. */
export function useSetPreview({ template, entries: all }: SetCardModel, data: SetsData) {
  const { bySlug, catalog, oneRms, fit } = data;
  const tired = data.recoveryKnown ? data.tired : NOBODY_TIRED;
  const fixedRest = useFixedRestS();
  const units = useUnits();
  const [changes, setChanges] = useState<PreviewChanges>(NO_PREVIEW_CHANGES);

  const working = useMemo(
    () => workingEntries(all, changes, bySlug, oneRms),
    [all, changes, bySlug, oneRms],
  );
  const entries = useMemo(() => working.map(({ entry }) => entry), [working]);
  const { rows, muscles, sets } = useMemo(() => {
    const recovering = recoveringItems(entries, tired);
    const resting = recovering.flatMap(index => entries[index]?.exercise?.primary_muscle ?? []);
    return {
      rows: previewRows(entries, oneRms, recovering, fixedRest),
      muscles: { ...templateMuscles(entries), recovering: [...new Set(resting)] },
      sets: entries.reduce((sum, { item }) => sum + (item.sets ?? 0), 0),
    };
    // oxlint-disable-next-line react/exhaustive-deps -- the weights are written in the chosen units
  }, [entries, oneRms, tired, fixedRest, units]);
  const notice = useMemo(
    () =>
      recoveryNotice(working, {
        tired,
        kept: changes.kept,
        catalog,
        equipment: fit.equipment,
        goal: template.goal,
      }),
    [working, tired, changes.kept, catalog, fit.equipment, template.goal],
  );

  return {
    entries,
    rows,
    muscles,
    /** The sets of all exercises together. */
    sets,
    notice,
    detailsOf: (index: number) => {
      const entry = entries[index];
      return entry ? rowDetails(entry, fixedRest, Boolean(rows[index]?.superset)) : null;
    },
    exchange: (position: number, slug: string) =>
      setChanges(now => ({ ...now, swaps: { ...now.swaps, [position]: slug } })),
    remove: (position: number) =>
      setChanges(now => ({ ...now, removed: [...now.removed, position] })),
    keep: (position: number) => setChanges(now => ({ ...now, kept: [...now.kept, position] })),
  };
}

export type SetPreviewModel = ReturnType<typeof useSetPreview>;
