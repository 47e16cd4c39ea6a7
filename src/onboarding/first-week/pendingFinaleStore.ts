import { createKeptTexts } from '@/foundation/store/keptTextsStore';
import { createStore } from '@/foundation/store/store';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import type { Role } from '@/onboarding/onboardingService';
import { disk } from '@/platform/disk';

/** What was chosen at the end of the questions, waiting for an account. */
export interface PendingFinale {
  /** The first week is to be put into the calendar. */
  save: boolean;
  /** Ids of the templates that the user chose himself. */
  pick?: string[] | null;
  /** The week as it was confirmed. */
  week?: ConfirmedWorkout[];
  role: Role | null;
  /** The only account that it is for; none until somebody has signed in. */
  account?: string;
}

export interface ConfirmedWorkout {
  day: string;
  /** Id of the template. */
  template: string;
}

const KEY = 'vandelorix.onboarding-finale.v1';
const ROLES: readonly Role[] = ['self', 'coached', 'coach'];
const texts = createKeptTexts(disk);

/** What was chosen in this run of the app is about to change the home: its week, or the first steps. */
export const comingFinale = createStore({ isComing: false });

export function setPendingFinale(finale: PendingFinale): Promise<void> {
  comingFinale.set(() => ({ isComing: true }));
  return texts.write(KEY, JSON.stringify(finale));
}

export async function readPendingFinale(): Promise<PendingFinale | null> {
  const stored = parseStored(await texts.read(KEY));
  if (stored === null) return null;
  const { save, pick, week, role, account } = membersOf(stored);
  return {
    save: save === true,
    pick: Array.isArray(pick) ? pick.filter(id => typeof id === 'string') : null,
    ...(Array.isArray(week) && { week: week.flatMap(confirmedFrom) }),
    role: ROLES.find(known => known === role) ?? null,
    ...(typeof account === 'string' && { account }),
  };
}

function confirmedFrom(stored: unknown): ConfirmedWorkout[] {
  const { day, template } = membersOf(stored);
  return typeof day === 'string' && typeof template === 'string' ? [{ day, template }] : [];
}

/** Whoever signs in first gets what was chosen before; it is removed when somebody else does. */
export async function claimPendingFinale(account: string): Promise<void> {
  const finale = await readPendingFinale();
  if (finale?.account && finale.account !== account) await clearPendingFinale();
  else if (finale) await texts.write(KEY, JSON.stringify({ ...finale, account }));
}

export function clearPendingFinale(): Promise<void> {
  comingFinale.set(() => ({ isComing: false }));
  return texts.write(KEY, null);
}
