import type { ApiError } from '@/api/errors';
import type { RequestOptions } from '@/api/transport';
import type { CurrentAccountStore } from '@/foundation/store/currentAccountStore';
import type { Store } from '@/foundation/store/store';
import type { Disk } from '@/platform/disk';
import type { SeenValues } from '@/records/operationTypes';

export interface DiaryStoreState<Known, Change> {
  /** The known state with the pending changes on top. */
  shown: Known;
  /** What the server said last; null while neither the phone nor the server has told anything. */
  known: Known | null;
  /** By slot, the latest change last; only those of the account that is signed in. */
  pending: Readonly<Record<string, Change>>;
}

export interface DiaryStoreDescription<Known, Change> {
  /** The start of the record's key on the phone; the id of the diary is added to it. */
  key: string;
  empty: Known;
  apply: (known: Known, change: Change, slot: string) => Known;
  /** Without it the store only sends. */
  fetch?: (id: string) => Promise<Known>;
  /** What a fetched state takes over of the known one: the phone's own choices, which no server knows. */
  keep?: (fetched: Known, known: Known) => Known;
  /** Once the phone's record is read, `shown` is there, even when nothing was stored. */
  startsEmpty?: boolean;
  /** What a change of the slot replaces: `send` is told which values that may be. */
  at?: (known: Known, slot: string) => SeenValues[number] | undefined;
  /**
   * Resolves with what the answer makes of the known state. `seen` goes to the server, which keeps any other value;
   * without it, the change replaces whatever is there. `options` belong to each request that changes something:
   * by them the server takes the change once, however often it is sent.
   */
  send: (
    id: string,
    change: Change,
    slot: string,
    seen: SeenValues | undefined,
    options: RequestOptions,
  ) => Promise<(known: Known) => Known>;
  /** What `change` is without the one before it, which was refused: it also replaces what that one has found. */
  without?: (change: Change, refused: Change) => Change;
  /** What was typed for a change and is missing in the server's answer to it, because something newer stays there. */
  setAside?: (known: Known, change: Change, slot: string) => Change | undefined;
  /** The answer to a change is the whole state, so it counts as a fetch; so does what is accepted. */
  answersAll?: boolean;
  /** The answers don't tell everything: it fetches once the last change of a slot is taken. */
  fetchesAfter?: boolean;
  /** Answers that refuse a change for good; every 4xx that judges the change itself unless said otherwise. */
  refused?: (error: ApiError) => boolean;
  /**
   * Names a change that was refused or set aside to the user, with what was typed. Without this function
   * or for null it is dropped silently: only for what nobody would miss.
   */
  told?: (change: Change, slot: string) => string | null;
  /** Refused changes that stay on the phone, because too much was typed: they are sent again at the next start. */
  keepsRefused?: (change: Change) => boolean;
  /** For a change that is a queue, of which `send` sends the first part. */
  queue?: {
    /** The id of the first part. */
    idOf: (change: Change) => string;
    /** What is still to be sent once the first part of `sent` is settled. */
    left: (current: Change, sent: Change) => Change | undefined;
  };
  /** Takes the stored value, already parsed; null or an error means nothing stored. */
  read: (stored: unknown) => Pick<DiaryStoreState<Known, Change>, 'known' | 'pending'> | null;
  write: (state: DiaryStoreState<Known, Change>) => unknown;
}

/**
 * Makes the next change of the one that it replaces, if that was never sent. `found` is the state without both,
 * as the server will have it by then.
 */
export type ChangeCreator<Change, Known> = (unsent: Change | undefined, found: Known) => Change;

export interface DiaryStore<Known, Change> {
  /** By diary id. */
  store: Store<Readonly<Record<string, DiaryStoreState<Known, Change>>>>;
  /** Takes the change, or a function that makes it. */
  change: (id: string, slot: string, next: Change | ChangeCreator<Change, Known>) => void;
  /** Sends what is pending, then fetches unless the last answer is younger than a minute. Never fails. */
  load: (id: string) => Promise<void>;
  /** The same, but always fetches. */
  refresh: (id: string) => Promise<void>;
  /** Reads only the phone's own record, without the server. */
  readStored: (id: string) => Promise<void>;
  /** Takes over what the server is known to hold now; an answer already on its way no longer counts. */
  accept: (id: string, fold: (known: Known) => Known) => void;
  /**
   * Sends what whoever uses the phone has changed, also in earlier starts and in diaries that were closed to him
   * since: the server's refusal is told. Never fails.
   */
  sendWaiting: () => Promise<void>;
}

/** What a store has of the phone; tests give their own. */
export interface DiaryStoreTools {
  disk?: Disk;
  now?: () => number;
  /** Changes whenever somebody signs in or out. */
  signIn?: () => number;
  signedIn?: CurrentAccountStore;
  after?: (ms: number, run: () => void) => void;
}
