/** A downloaded update of the app's code that waits for a restart. */
export interface WaitingUpdate {
  manifest: object | null;
}

/** The client for updates of the app's code over the air. */
export interface Updates {
  /** False in a browser and in development: then nothing else here does anything. */
  enabled: boolean;
  /** The running code came with the installed package. */
  embeddedLaunch: boolean;
  runtimeVersion: string | null;
  /** The manifest of the running code. */
  manifest: object | null;
  /** The very same record until it changes. */
  waiting: () => WaitingUpdate | null;
  subscribe: (listener: () => void) => () => void;
  /** Whether the server has something newer. */
  check: () => Promise<boolean>;
  fetch: () => Promise<void>;
  /** Restarts the app into the waiting update. */
  reload: () => Promise<void>;
}

export const updates: Updates = {
  enabled: false,
  embeddedLaunch: true,
  runtimeVersion: null,
  manifest: null,
  waiting: () => null,
  subscribe: () => () => {},
  check: async () => false,
  fetch: async () => {},
  reload: async () => {},
};
