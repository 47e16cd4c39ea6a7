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
  pick: string[] | null;
  role: Role | null;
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
  const { save, pick, role } = membersOf(stored);
  return {
    save: save === true,
    pick: Array.isArray(pick) ? pick.filter(id => typeof id === 'string') : null,
    role: ROLES.find(known => known === role) ?? null,
  };
}

export function clearPendingFinale(): Promise<void> {
  comingFinale.set(() => ({ isComing: false }));
  return texts.write(KEY, null);
}
