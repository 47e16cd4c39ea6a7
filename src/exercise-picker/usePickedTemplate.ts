import { useState } from 'react';

import { useSetCards } from '@/sets/useSetCards';
import { useSetsData } from '@/sets/useSetsData';

/** The templates of the library and the one that will be added to the workout of that day. */
export function usePickedTemplate(day?: string) {
  const [templateId, setTemplateId] = useState<string | null>(null);
  const data = useSetsData(day);
  const cards = useSetCards(data);
  const card = templateId ? cards.find(({ template }) => template.id === templateId) : undefined;
  /** Without the lines whose exercise the catalogue lacks. */
  const entries = card?.entries.filter(entry => entry.exercise) ?? [];
  return { data, cards, templateId, setTemplateId, template: card?.template, entries };
}
