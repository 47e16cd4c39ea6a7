import { useMemo } from 'react';

import { type SetCardModel, setCard } from '@/sets/library/setLibrary';
import type { SetsData } from '@/sets/useSetsData';

export function useSetCards({
  templates,
  bySlug,
  fit,
  oneRms,
}: Pick<SetsData, 'templates' | 'bySlug' | 'fit' | 'oneRms'>): SetCardModel[] {
  return useMemo(
    () => templates.map(template => setCard(template, bySlug, fit, oneRms)),
    [templates, bySlug, fit, oneRms],
  );
}
