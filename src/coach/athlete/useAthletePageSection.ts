import { useState } from 'react';

import { initialSection, type SectionId } from '@/coach/athlete/athleteSections';
import type { AthleteRowState } from '@/coach/athlete/useAthleteRow';
import type { AthleteTraining } from '@/coach/athlete/useAthleteTraining';

/** The coach goes on with the next athlete where he was with the last one. */
let lastChosen: SectionId | null = null;

/** After this time the coach is reading already, so the section must not change. */
const OPENING_MS = 1500;

/**
 * The section shown, and how to choose another. What the server's first answer suggests stays: the
 * section must not change by itself once the last new workout has been seen.
 */
export function useAthletePageSection(
  { row, unseen, failed, knownAt }: AthleteRowState,
  { isLoaded, results }: AthleteTraining,
  today: string,
) {
  const [section, setSection] = useState(lastChosen);
  const [isSettled, settle] = useState(section !== null);
  const [openedAt] = useState(Date.now);
  const suggested = suggest();
  if (!section && suggested) setSection(suggested);
  // An answer from before the screen opened may lack the newest workout, so the next one may still
  // change the section.
  if (!isSettled && knownAt !== null && knownAt >= openedAt) {
    settle(true);
    if (knownAt < openedAt + OPENING_MS) setSection(suggested);
  }

  function suggest(): SectionId | null {
    if (row) return unseen.size > 0 ? 'results' : 'plan';
    return failed && isLoaded ? initialSection(results, today) : null;
  }
  function choose(next: SectionId) {
    lastChosen = next;
    settle(true);
    setSection(next);
  }
  return [section ?? suggested ?? 'plan', choose] as const;
}
