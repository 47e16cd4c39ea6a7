import { useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { type EditedPlan, emptyPlan } from '@/plan/editor/editedPlan';
import type { TemplateRecord } from '@/records/templateTypes';
import { useVandelorix } from '@/session/useVandelorix';
import { ownTemplateStore } from '@/sets/own/ownTemplateStore';
import { ownSetExercises } from '@/sets/templateRecords';
import { useSetsData } from '@/sets/useSetsData';

interface OpenedTemplate {
  template: TemplateRecord;
  content: EditedPlan;
}

/** The own template that the address asks for. Once found it stays: later changes don't reach an open editor. */
export function useOpenedTemplate(id: string | null) {
  const { ownSet, bySlug, oneRms } = useSetsData();
  const isListed = useWorkout(store => store.templates !== null);
  const diaryId = useVandelorix(session => session.selectedProfile?.id) ?? '';
  const knowsChanges = useStore(ownTemplateStore.store, all => diaryId in all);
  const [opened, setOpened] = useState<OpenedTemplate | null>(null);
  // Without the catalogue its exercises would be missing, and saving would lose them.
  const isKnown = bySlug.size > 0 && knowsChanges;
  if (!opened && id && isKnown) {
    const template = ownSet(id);
    if (template) {
      const exercises = ownSetExercises(template, bySlug, oneRms);
      setOpened({ template, content: { ...emptyPlan(''), title: template.name, exercises } });
    }
  }
  return { opened, isUnknown: isKnown && isListed };
}
