import {
  restKey,
  restNotificationPayload,
  restNotificationStep,
  type RestKey,
  type RestNotificationInput,
  type RestNotificationPayload,
} from '@/engine/rest/restNotification';
import { onForeground as onPhoneForeground } from '@/platform/appState';
import { disk as phoneDisk, type Disk } from '@/platform/disk';
import { nativeModule } from '@/platform/nativeModule';

/** The app's own module that draws the running rest among the phone's notifications. */
export interface RestNotificationNative {
  /** A later call with the same key changes the notification. */
  show: (payload: RestNotificationPayload) => void;
  hide: () => void;
  /** Seconds added by the notification's button since the last call. */
  takeExtension: (key: RestKey) => number;
  getPermission: () => Promise<{ granted: boolean }>;
  requestPermission: () => Promise<{ granted: boolean }>;
  onExtend: (listener: (key: RestKey) => void) => { remove: () => void };
  /** The look of the notification; only for the test screen. */
  getTrialMode: () => string;
  setTrialMode: (mode: string) => void;
}

interface RestNotificationModule extends Omit<RestNotificationNative, 'onExtend'> {
  addListener: (
    event: 'onExtend',
    listener: (event: { key: string }) => void,
  ) => { remove: () => void };
}

export const restNotificationNative = bridgeTo(
  nativeModule<RestNotificationModule>('RestNotification'),
);

function bridgeTo(module: RestNotificationModule | null): RestNotificationNative | null {
  if (!module) return null;
  return {
    show: payload => module.show(payload),
    hide: () => module.hide(),
    takeExtension: key => module.takeExtension(key),
    getPermission: () => module.getPermission(),
    requestPermission: () => module.requestPermission(),
    onExtend: listener => module.addListener('onExtend', ({ key }) => listener(key)),
    getTrialMode: () => module.getTrialMode(),
    setTrialMode: mode => module.setTrialMode(mode),
  };
}

const ASKED_KEY = 'vandelorix.rest-notification.asked.v1';

export interface RestFacts extends Omit<RestNotificationInput, 'now'> {
  /** The settings and the workout store have been read. */
  ready: boolean;
  extendRest: (seconds: number) => void;
}

interface RestNotifierTools {
  disk: Pick<Disk, 'get' | 'set'>;
  now: () => number;
  onForeground: (listener: () => void) => () => void;
}

const onPhone: RestNotifierTools = {
  disk: phoneDisk,
  now: () => Date.now(),
  onForeground: onPhoneForeground,
};

/** Keeps the notification in step with the running rest. */
export function createRestNotifier(
  native: RestNotificationNative,
  { disk, now, onForeground }: RestNotifierTools = onPhone,
) {
  let facts: RestFacts | null = null;
  /** Unknown until the phone has answered. */
  let granted: boolean | null = null;
  let shown: RestNotificationPayload | null | undefined;
  /** Unknown until the flag has been read. */
  let asked: boolean | null = null;

  async function readAsked() {
    const flag = await disk.get(ASKED_KEY).catch(() => null);
    asked ??= flag !== null;
    update();
  }

  async function take(answer: Promise<{ granted: boolean }>) {
    granted = await answer.then(
      permission => permission.granted,
      () => false,
    );
    update();
  }

  function ask() {
    asked = true;
    void disk.set(ASKED_KEY, '1').catch(() => undefined); // At worst the phone is asked once more.
    void take(native.requestPermission());
  }

  function update() {
    if (!facts || granted === null) return;
    // Before everything is read, a notification that an earlier run has left may still be right.
    if (!facts.ready && !shown) return;
    if (facts.rest && facts.enabled && !granted && asked === false) ask();
    const payload = granted ? restNotificationPayload({ ...facts, now: now() }) : null;
    const step = restNotificationStep(shown, payload);
    shown = payload;
    try {
      if (step?.kind === 'show') native.show(step.payload);
      if (step?.kind === 'hide') native.hide();
    } catch {
      // Without the notification, the rest still runs in the app.
    }
  }

  /** Presses of the notification's button, also those made while the app slept. */
  function takeExtension() {
    if (!facts?.rest) return;
    const seconds = native.takeExtension(restKey(facts.rest));
    if (seconds > 0) facts.extendRest(seconds);
  }

  return {
    start() {
      const extension = native.onExtend(key => {
        if (facts?.rest && restKey(facts.rest) === key) takeExtension();
      });
      const stopListening = onForeground(() => {
        takeExtension();
        void take(native.getPermission());
      });
      void take(native.getPermission());
      void readAsked();
      return () => {
        extension.remove();
        stopListening();
      };
    },

    follow(next: RestFacts) {
      const before = facts;
      facts = next;
      const key = next.rest && restKey(next.rest);
      if (key && key !== (before?.rest && restKey(before.rest))) takeExtension();
      const isSwitchedOn = before?.ready && next.ready && !before.enabled && next.enabled;
      if (isSwitchedOn && granted === false) ask();
      update();
    },
  };
}
