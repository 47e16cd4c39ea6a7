import { useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { type EditedPlan, emptyPlan } from '@/plan/editor/editedPlan';
import type { TemplateRecord } from '@/records/templateTypes';
import { ownTemplateStore } from '@/sets/own/ownTemplateStore';
import { useTemplatesStorageKey } from '@/sets/own/useOwnSets';
import { ownSetExercises, exerciseIdsWithWeight } from '@/sets/templateRecords';
import { useSetsData } from '@/sets/useSetsData';

export interface OpenedTemplate {
  /** As it was when the editor opened. */
  template: TemplateRecord;
  content: EditedPlan;
  /** Where it is kept, also when another diary gets selected meanwhile. */
  place: string;
}

/** The own template that the address asks for. Once found it stays: later changes don't reach an open editor. */
export function useOpenedTemplate(id: string | null) {
  const { ownSet, bySlug, oneRms } = useSetsData();
  const isListed = useWorkout(store => store.templates !== null);
  const place = useTemplatesStorageKey();
  const knowsChanges = useStore(ownTemplateStore.store, all => place in all);
  const [opened, setOpened] = useState<OpenedTemplate | null>(null);
  // Without the catalogue its exercises would be missing, and saving would lose them.
  const isKnown = bySlug.size > 0 && knowsChanges;
  if (!opened && id && isKnown) {
    const template = ownSet(id);
    if (template) {
      const exercises = ownSetExercises(template, bySlug, oneRms);
      const weighted = exerciseIdsWithWeight(template);
      // Another intensity leaves a stored weight as it is.
      const own = Object.fromEntries(
        exercises.map(({ id, exercise_id }) => [id, { weight: weighted.has(exercise_id) }]),
      );
      const content = { ...emptyPlan(''), title: template.name, exercises, own };
      setOpened({ template, content, place });
    }
  }
  return { opened, isUnknown: isKnown && isListed };
}
