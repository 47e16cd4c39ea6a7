import { useState } from 'react';

import { useFixedRestS } from '@/foundation/settings/useAppSettings';
import type { SetCardModel } from '@/sets/library/setLibrary';
import { previewRows } from '@/sets/preview/previewRows';
import {
  type NoticeAnswer,
  type AnswersByPosition,
  recoveryNotice,
  applyRecoveryAnswers,
} from '@/sets/preview/recoveryNotice';
import type { SetsData } from '@/sets/useSetsData';
import { recoveringItems, templateMuscles } from '@/training-data/library/templateResolution';

const NOBODY_TIRED: ReadonlySet<string> = new Set();
const NO_ANSWERS: AnswersByPosition = {};

/** A template as it would be started now: with the user's weights, and without what he has exchanged or left out. */
export function useTemplatePreview({ template, entries: all }: SetCardModel, data: SetsData) {
  const { bySlug, catalog, oneRms, fit } = data;
  const tired = data.recoveryKnown ? data.tired : NOBODY_TIRED;
  const fixedRest = useFixedRestS();
  const [answered, setAnswered] = useState<{ id: string; answers: AnswersByPosition }>();
  const answers = answered?.id === template.id ? answered.answers : NO_ANSWERS;

  const working = applyRecoveryAnswers(all, answers, bySlug, oneRms);
  const entries = working.map(({ entry }) => entry);
  const recovering = recoveringItems(entries, tired);
  const resting = recovering.flatMap(index => entries[index]?.exercise?.primary_muscle ?? []);
  const rows = previewRows(entries, oneRms, recovering, fixedRest);
  return {
    working,
    entries,
    rows,
    muscles: { ...templateMuscles(entries), recovering: [...new Set(resting)] },
    notice: recoveryNotice(working, {
      tired,
      catalog,
      equipment: fit.equipment,
      goal: template.goal,
    }),
    answer: (position: number, answer: NoticeAnswer) =>
      setAnswered({ id: template.id, answers: { ...answers, [position]: answer } }),
  };
}

export type TemplatePreviewModel = ReturnType<typeof useTemplatePreview>;
