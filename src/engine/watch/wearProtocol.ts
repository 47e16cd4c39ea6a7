/**
 * The messages between the phone and the watch app. The watch asks, the phone answers at most once; a command that
 * it applies gets no answer: the watch learns the outcome from `ack` in the answer to its next "sync".
 */
import type { PulseTrace } from '@/engine/watch/pulseTrace';
import type { RestWindow } from '@/records/workoutTypes';

export const PROTOCOL_VERSION = 1;

type WearOp = 'sync' | 'extra' | 'done' | 'undo' | 'next' | 'skip' | 'extend' | 'timer' | 'finish';

export interface LoggedValues {
  /** Kilograms. */
  weight?: number;
  reps?: number;
  /** Of a timed exercise. */
  seconds?: number;
}

export interface WearCommand extends LoggedValues {
  v: number;
  seq: number;
  op: WearOp;
  /** Of the snapshot on which the watch acted. */
  key?: string;
  /** Of the watch app. */
  version?: string;
  /** True when the watch asks for the whole workout, to go on without the phone. */
  offline?: boolean;
  /** The workout that `pulse` and `kcal` belong to. */
  workout?: string;
  pulse?: number;
  kcal?: number;
  trace?: PulseTrace;
  entry?: OfflineEntry;
}

/** What the user did on the watch while the phone was out of reach. */
export interface OfflineEntry extends LoggedValues {
  op: 'done' | 'finish';
  /** Ids of the diary, the workout, the entry and the set. */
  profile: string;
  id: string;
  exercise?: string;
  set?: string;
  /** Epoch milliseconds, like all moments here. */
  at: number;
  /** Comes back as `receipt` once the phone has stored the effect. */
  token: string;
}

/** The current set. Fields without a value are left out of the message. */
export interface WearSnapshot {
  id: string;
  start: number;
  /** Logged sets, warm-ups included. */
  count: number;
  volume: number;
  /** Changes with everything that a command could act on. */
  key: string;
  exercise?: string;
  name?: string;
  kind?: string;
  set?: string;
  /** Letter of the superset. */
  group?: string;
  label: string;
  /** Label of the member that follows in the same round. */
  after: string;
  /** The sets of the round, as "А1 Жим". */
  members: string[];
  /** Round of the superset, or place of the set, from 1. */
  index: number;
  total: number;
  weight?: number;
  reps?: number;
  seconds?: number;
  step: number;
  /** The set done last, and its entry. */
  undo?: string;
  owner?: string;
  /** The entry to go on to. */
  next?: string;
  /** Start of the running rest, and its window in seconds. */
  rest?: number;
  lo?: number;
  hi?: number;
  timer: boolean;
}

type PlannedSet = [
  id: string,
  member: number,
  round: number,
  weight: number | null,
  reps: number | null,
  seconds: number | null,
  /** 0 while open. */
  completedAt: number,
];

interface OfflineUnit {
  letter?: string;
  rest: RestWindow | null;
  total: number;
  exercises: { id: string; name?: string; kind?: string; step: number; label: string }[];
  sets: PlannedSet[];
}

/** The whole workout, so that the watch can go on alone. */
export interface OfflinePlan {
  profile: string;
  plan: OfflineUnit[];
}

export interface WearReplyHead {
  v: typeof PROTOCOL_VERSION;
  seq: number;
  traceId?: string;
  /** Heart-rate rows stored on the phone. */
  through?: number;
  /** The last command that the phone has applied. */
  ack: number;
  error: string;
  receipt?: string;
}

/** Instead of the snapshot while the phone shows no workout. */
interface NoWorkout {
  /** The workout that the watch followed and the phone has finished. */
  finished: string;
  health: string;
}

export type WearReply = WearReplyHead & (Partial<WearSnapshot> | NoWorkout) & Partial<OfflinePlan>;

export type TraceOutcome = { error: string } | { traceId: string; through: number };

/** Answers a heart-rate batch alone. */
export type TraceAck = { seq: number; traceOnly: true } & TraceOutcome;

/** A finished workout for the system's health store. */
export interface HealthRecord {
  id: string;
  start: number;
  /** Moments and beats a minute. */
  samples: [number, number][];
  kcal: number;
  end?: number;
}
