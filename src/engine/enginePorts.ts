import type { LedWorkout } from '@/engine/coachLead';
import type { WorkoutStorage } from '@/engine/sync/workoutStorageStore';
import type { AppSettings } from '@/foundation/settings/appSettings';
import type { Store } from '@/foundation/store/store';
import type { Profile } from '@/records/accountRecords';
/** What the workout service takes from outside, so that it runs in plain Node. Types only. */
import type { CurrentOneRm, Items } from '@/records/operationTypes';
import type { TemplateRecord } from '@/records/templateTypes';
import type {
  CatalogExercise,
  GoalDefault,
  LastDone,
  PreviousSet,
  WorkoutDetail,
  WorkoutListItem,
} from '@/records/workoutRecords';
import type {
  CoachNotePayload,
  LocalWorkout,
  LocalWorkoutExercise,
  NewExercisePayload,
  OutboxEntry,
  WorkoutPayload,
  WorkoutState,
} from '@/records/workoutTypes';

export interface EnginePorts {
  storage: WorkoutStorage;
  server: WorkoutServer;
  clock: EngineClock;
  details: WorkoutDetails;
  led: LedWorkoutPort;
  /** A set was ticked or unticked. */
  onTick: () => void;
  /** The rest has reached its lower bound. */
  onRestDue: () => void;
  onForeground: (listener: () => void) => () => void;
  deletePulse: (profileId: string, workoutId: string) => Promise<void>;
  /** A coach has planned a workout for an athlete. */
  onCoachPlan: () => void;
}

interface EngineClock {
  now: () => number;
  /** Returns the function that cancels it. */
  after: (ms: number, run: () => void) => () => void;
}

/** Every call rejects with `ApiError` when the server refuses, and with any other error without an answer. */
export interface WorkoutServer {
  listExercises: (profileId: string) => Promise<Items<CatalogExercise>>;
  createExercise: (profileId: string, payload: NewExercisePayload) => Promise<CatalogExercise>;
  archiveExercise: (exerciseId: string) => Promise<unknown>;
  listTemplates: (profileId: string) => Promise<Items<TemplateRecord>>;
  listWorkouts: (profileId: string) => Promise<Items<WorkoutListItem>>;
  listOneRms: (profileId: string) => Promise<Items<CurrentOneRm>>;
  getWorkout: (workoutId: string) => Promise<WorkoutDetail>;
  putWorkout: (workoutId: string, payload: WorkoutPayload) => Promise<WorkoutDetail>;
  putCoachNote: (workoutId: string, payload: CoachNotePayload) => Promise<WorkoutDetail>;
  /** Refused with a conflict when the workout is no longer in the version that the user has seen. */
  deleteWorkout: (workoutId: string, seenVersion?: number, phoneId?: string) => Promise<unknown>;
  resumeWorkout: (
    workoutId: string,
    baseVersion: number,
    utcOffsetMinutes: number,
  ) => Promise<WorkoutDetail>;
  takeLead: (workoutId: string) => Promise<WorkoutDetail>;
}

/** The cache of whole workouts. */
interface WorkoutDetails {
  loadWorkout: (row: WorkoutListItem) => Promise<WorkoutDetail>;
  /** What is shown for the row; it may be newer. */
  cachedWorkout: (row: WorkoutListItem) => WorkoutDetail | null;
  /**
   * Puts the workout into the cache at once; resolves when an answer of the server is stored on the
   * phone too.
   */
  primeWorkout: (detail: WorkoutDetail) => Promise<void>;
  keepWorkoutsOffline: (profileId: string, rows: WorkoutListItem[]) => Promise<void>;
  warmWorkoutsFromPhone: (rows: WorkoutListItem[]) => Promise<void>;
  localLastDone: (
    history: WorkoutListItem[],
    exerciseId: string,
    before: string | null,
  ) => LastDone | null | undefined;
  localPreviousSets: (
    history: WorkoutListItem[],
    exerciseId: string,
    before: string | null,
  ) => PreviousSet[] | null;
}

/** The workout that a coach leads on this phone. */
interface LedWorkoutPort {
  getLed: () => LedWorkout | null;
  askAboutLed: (asked: boolean) => void;
}

/** Who is signed in and whose diary is open. */
export interface WorkoutSession {
  token: string | null;
  /** The account's user id; none before the session is known. */
  account: string | null;
  profile: Profile | null;
  canEdit: boolean;
  offline: boolean;
  /** All diaries of the account, open or not; none before the session is known. */
  diaries: readonly Profile[];
}

export interface WorkoutSettings {
  settings: AppSettings;
  /** The stored settings have been read. */
  ready: boolean;
  update: (patch: Partial<AppSettings>) => void;
  /** Where a new exercise starts in the open diary. */
  goal: GoalDefault | null;
}

/** The diary selected last on this phone. */
export interface RememberedProfile {
  id: string;
  canEdit: boolean;
  account: string | null;
  /** Hash of the token with which the diary was selected: it opens for that sign-in only. */
  signIn: string;
}

/** Whose diary is open, and what may be done in it. */
export type OpenDiary = Pick<EngineState, 'diary' | 'account' | 'profile' | 'canEdit'>;

/** The diary and account whose stored queue is in memory. */
export interface WorkoutScope {
  profile: string;
  account: string | null;
}

/** What the user knew of a workout when he deleted it. */
export interface DeletedWorkout {
  id: string;
  isFinished: boolean;
  /** A plan that nobody has begun, as far as he knew. */
  isPlan?: boolean;
  /** None when the server had never answered for it. */
  version?: number;
}

export interface WorkoutQueue {
  outbox: OutboxEntry[];
  deletes: string[];
}

/** What the service holds; all else that the screens see follows from it. */
export interface EngineValues extends Omit<WorkoutState, keyof FollowingValues> {
  account: string | null;
  /** The selected diary; none while only the remembered one is known. */
  profile: Profile | null;
  scope: WorkoutScope | null;
  settings: AppSettings;
  settingsReady: boolean;
  goal: GoalDefault | null;
  /** The catalogue with archived exercises, in the order held. */
  exercises: CatalogExercise[] | undefined;
  /** The server's rows as last read, and what was sent since. */
  serverRows: WorkoutListItem[];
  /** The rows are the whole list. */
  historyLoaded: boolean;
  outbox: OutboxEntry[];
  /**
   * Workouts cancelled here that the server's list shows as finished elsewhere. They stay in sight
   * until the server has told whether they are there.
   */
  doubtfulDeletes: ReadonlySet<string>;
}

export type FollowingValues = Pick<
  WorkoutState,
  | 'catalog'
  | 'catalogById'
  | 'coachQueue'
  | 'pendingUploads'
  | 'failedUploads'
  | 'uploadError'
  | 'history'
  | 'rows'
  | 'restWindow'
  | 'restTimerEnabled'
>;

export interface EngineState extends EngineValues, FollowingValues {}

/** The state with its writers. Each changes the state at once and stores it without waiting. */
export interface WorkoutDesk {
  get: () => EngineState;
  subscribe: Store<EngineState>['subscribe'];
  publish: (patch: Partial<EngineValues>) => void;
  /** Takes the workout as it is; the user's edits go through `updateActive`. */
  setActive: (workout: LocalWorkout | null) => void;
  updateActive: (change: (workout: LocalWorkout) => LocalWorkout) => void;
  updateEntry: (
    entryId: string,
    change: (entry: LocalWorkoutExercise) => LocalWorkoutExercise,
  ) => void;
  changeQueue: (profileId: string, change: (queue: WorkoutQueue) => WorkoutQueue) => void;
  /** What an upload or a delete has changed in the server's list, until it is read again. */
  changeRows: (change: (rows: WorkoutListItem[]) => WorkoutListItem[]) => void;
  /**
   * By id, the queued copy of a workout from before an answer of the server has changed or removed
   * it. An editor that was opened before the answer has started from this copy.
   */
  beforeAnswer: Map<string, LocalWorkout>;
  /**
   * The numbers of the newest request for the history and of the one whose answer is held; older
   * answers are ignored.
   */
  rows: { asked: number; held: number };
}
