import { arms } from '@/exercises/technique/arms';
import { back } from '@/exercises/technique/back';
import { cardio } from '@/exercises/technique/cardio';
import { chest } from '@/exercises/technique/chest';
import { core } from '@/exercises/technique/core';
import { hipsAndCalves } from '@/exercises/technique/hipsAndCalves';
import { posterior } from '@/exercises/technique/posterior';
import { quads } from '@/exercises/technique/quads';
import { shoulders } from '@/exercises/technique/shoulders';
import type { TechniqueEntry } from '@/exercises/technique/techniqueEntry';

interface TechniqueSection {
  id: keyof TechniqueEntry;
  title: string;
}

export const techniqueSections: readonly TechniqueSection[] = [
  { id: 'setup', title: 'Исходное положение' },
  { id: 'movement', title: 'Движение' },
  { id: 'breathing', title: 'Дыхание' },
  { id: 'mistakes', title: 'Частые ошибки' },
];

const regions = [chest, back, shoulders, arms, quads, posterior, hipsAndCalves, core, cardio];

/** A map: an own exercise may have any slug, "constructor" too. */
const entries: ReadonlyMap<string, TechniqueEntry> = new Map(regions.flatMap(Object.entries));

export function techniqueFor(slug: string | null | undefined): TechniqueEntry | null {
  return (slug && entries.get(slug)) || null;
}
