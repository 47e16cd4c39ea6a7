import {
  getActiveProgramProfilesProfileIdActiveProgramGet,
  putActiveProgramProfilesProfileIdActiveProgramPut,
} from '@/api/operations';
import { createDiaryStore } from '@/foundation/store/diaryStore';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';

const KEY = 'vandelorix.active-program.v2.';
const LEGACY_KEY = 'vandelorix.active-program.v1.';

interface ActiveProgramChoice {
  program: string | null;
  /** The server has not accepted it yet. */
  pending: boolean;
}

export function parseStoredChoice(text: string | null | undefined): ActiveProgramChoice | null {
  const stored = parseStored(text);
  return stored === null ? null : choiceOf(stored);
}

function choiceOf(stored: unknown): ActiveProgramChoice {
  const { program, pending } = membersOf(stored);
  return {
    program: typeof program === 'string' && program ? program : null,
    pending: pending === true,
  };
}

interface ProgramServer {
  get: (diaryId: string) => Promise<{ program?: string | null }>;
  put: (diaryId: string, program: string | null) => Promise<{ program?: string | null }>;
}

const appServer: ProgramServer = {
  get: getActiveProgramProfilesProfileIdActiveProgramGet,
  put: (diaryId, program) =>
    putActiveProgramProfilesProfileIdActiveProgramPut(diaryId, { program }),
};

/** Earlier versions kept the bare program id under a key of its own: it moves over when it is first asked for. */
function withLegacyChoice(disk: Disk): Disk {
  return {
    ...disk,
    async get(key) {
      const text = await disk.get(key);
      if (parseStoredChoice(text)) return text;
      const legacyKey = LEGACY_KEY + key.slice(KEY.length);
      const program = await disk.get(legacyKey);
      if (!program) return text;
      const choice = JSON.stringify({ program, pending: true } satisfies ActiveProgramChoice);
      // If the phone has no room for the new record, the old key stays and is moved at a later
      // start.
      await disk.set(key, choice).then(
        () => disk.remove(legacyKey),
        () => undefined,
      );
      return choice;
    },
  };
}

/** The program that each diary follows. */
export function createActiveProgramStore(
  server = appServer,
  { disk = phoneDisk, now = Date.now }: { disk?: Disk; now?: () => number } = {},
) {
  return createDiaryStore<string | null, string | null>(
    {
      key: KEY,
      empty: null,
      apply: (_, program) => program,
      fetch: async diaryId => (await server.get(diaryId)).program ?? null,
      send: async (diaryId, choice) => {
        const { program } = await server.put(diaryId, choice);
        return () => program ?? null;
      },
      answersAll: true,
      told: program => (program ? 'Выбор программы' : 'Завершение программы'),
      read: stored => {
        if (stored === null) return null;
        const { program, pending } = choiceOf(stored);
        const waiting: Record<string, string | null> = pending ? { '': program } : {};
        return { known: program, pending: waiting };
      },
      write: ({ shown, pending }): ActiveProgramChoice => ({
        program: shown,
        pending: Object.keys(pending).length > 0,
      }),
    },
    { disk: withLegacyChoice(disk), now },
  );
}

export const activeProgramStore = createActiveProgramStore();
