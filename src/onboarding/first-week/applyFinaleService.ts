import { FIRST_STEPS_KEYS } from '@/hints/firstSteps';
import {
  clearPendingFinale,
  type PendingFinale,
  readPendingFinale,
} from '@/onboarding/first-week/pendingFinaleStore';
import { flushDraft } from '@/onboarding/flushDraftService';
import { loadDraft } from '@/onboarding/onboardingDraftStore';
import type { Role } from '@/onboarding/onboardingService';

interface OwnDiary {
  token: string;
  markShown: (key: string) => void;
  /** Puts the first week into the calendar; answers with what went wrong, or an empty text. */
  saveWeek: (finale: PendingFinale) => Promise<string>;
}

/** The first steps follow the account: they begin with the questionnaire's end, in the role chosen there. */
export function startFirstSteps(role: Role | null, markShown: (key: string) => void): void {
  markShown(FIRST_STEPS_KEYS.started);
  if (role === 'coach') markShown(FIRST_STEPS_KEYS.roleCoach);
  if (role === 'coached') markShown(FIRST_STEPS_KEYS.roleCoached);
}

let isRunning = false;

/** Carries out what was chosen before there was an account. False: something is left for the next call. */
export async function applyPendingFinale(diary: OwnDiary): Promise<boolean> {
  // Two homes may be open at once, and the week must not be planned twice.
  if (isRunning) return false;
  isRunning = true;
  try {
    const finale = await readPendingFinale();
    if (!finale) return true;
    startFirstSteps(finale.role, diary.markShown);
    if (finale.save && (finale.role ?? 'self') === 'self') {
      if (!(await answersAreSent(diary.token))) return false;
      if (await diary.saveWeek(finale)) return false;
    }
    await clearPendingFinale();
    return true;
  } finally {
    isRunning = false;
  }
}

/**
 * Whether the answers are sent: without them somebody who has only dumbbells would get a week with
 * a barbell.
 */
async function answersAreSent(token: string): Promise<boolean> {
  if (await flushDraft(token)) return true;
  // What remains may be only a weight that the server refuses.
  return (await loadDraft())?.flushed?.prefs === true;
}
