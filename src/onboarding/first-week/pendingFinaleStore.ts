import { claimRecord } from '@/foundation/store/ownedRecordStore';
import { createStore } from '@/foundation/store/store';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { createTextStorage } from '@/foundation/store/textStorageService';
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
const texts = createTextStorage(disk);

/** What was chosen in this run of the app is about to change the home: its week, or the first steps. */
export const pendingFinaleStore = createStore({ isComing: false });

export async function setPendingFinale(finale: PendingFinale): Promise<void> {
  pendingFinaleStore.set(() => ({ isComing: true }));
  await finaleFor(null);
  await texts.write(KEY, JSON.stringify(finale));
}

export async function readPendingFinale(key = KEY): Promise<PendingFinale | null> {
  const stored = parseStored(await texts.read(key));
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

const finaleFor = (account: string | null) =>
  claimRecord(account, { texts, key: KEY, read: readPendingFinale });

/** Somebody has signed in: what an earlier account has chosen waits until that one is back. */
export async function setFinaleAccount(account: string): Promise<void> {
  const finale = await finaleFor(account);
  pendingFinaleStore.set(() => ({ isComing: finale !== null }));
}

export function clearPendingFinale(): Promise<void> {
  pendingFinaleStore.set(() => ({ isComing: false }));
  return texts.write(KEY, null);
}
