import {
  getActiveProgramProfilesProfileIdActiveProgramGet,
  putActiveProgramProfilesProfileIdActiveProgramPut,
} from '@/api/operations';
import type { RequestOptions } from '@/api/transport';
import { createDiaryStore, type DiaryStoreTools } from '@/foundation/store/diaryStore';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { SeenValues } from '@/records/operationTypes';
import { findProgram, programsOf } from '@/sets/programs/programs';
import { BUILTIN_SETS } from '@/training-data/library/builtinSets';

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

/** A record of its own, because "no program" is something else than "not known". */
interface ActiveProgram {
  program: string | null;
}

interface ProgramServer {
  get: (diaryId: string) => Promise<Partial<ActiveProgram>>;
  /** Answers with the program that is followed then: one that isn't among `seen` stays. */
  put: (
    diaryId: string,
    program: string | null,
    seen: SeenValues | undefined,
    options?: RequestOptions,
  ) => Promise<Partial<ActiveProgram>>;
}

const appServer: ProgramServer = {
  get: getActiveProgramProfilesProfileIdActiveProgramGet,
  put: (diaryId, program, seen, options) =>
    putActiveProgramProfilesProfileIdActiveProgramPut(diaryId, { program, seen }, options),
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

const followed = ({ program }: { program?: unknown }): ActiveProgram => ({
  program: typeof program === 'string' && program ? program : null,
});

/** The program that each diary follows. */
export function createActiveProgramStore(
  server = appServer,
  { disk = phoneDisk, ...phone }: DiaryStoreTools = {},
) {
  return createDiaryStore<ActiveProgram, string | null>(
    {
      key: KEY,
      empty: { program: null },
      apply: (_, program) => ({ program }),
      at: ({ program }) => program,
      fetch: async diaryId => followed(await server.get(diaryId)),
      send: async (diaryId, choice, _, seen, options) => {
        const answer = followed(await server.put(diaryId, choice, seen, options));
        return () => answer;
      },
      answersAll: true,
      setAside: ({ program }, choice) =>
        choice !== null && choice !== program ? choice : undefined,
      told: program => {
        if (!program) return 'Завершение программы';
        const known = findProgram(program, programsOf(BUILTIN_SETS));
        return `Выбор программы${known ? ` «${known.name}»` : ''}`;
      },
      read: stored => {
        if (stored === null) return null;
        const { program, pending } = choiceOf(stored);
        const waiting: Record<string, string | null> = pending ? { '': program } : {};
        const known = pending ? membersOf(stored).known : { program };
        return { known: known ? followed(membersOf(known)) : null, pending: waiting };
      },
      write: ({ shown: { program }, known, pending }) => {
        const isPending = Object.keys(pending).length > 0;
        return { program, pending: isPending, ...(isPending && { known }) };
      },
    },
    { disk: withLegacyChoice(disk), ...phone },
  );
}

export const activeProgramStore = createActiveProgramStore();
