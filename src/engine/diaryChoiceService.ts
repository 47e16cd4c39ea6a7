import type {
  EnginePorts,
  OpenDiary,
  RememberedProfile,
  WorkoutDesk,
  WorkoutSession,
} from '@/engine/enginePorts';
import { shortHash } from '@/engine/shortHash';

const SIGNED_OUT: WorkoutSession = {
  token: null,
  account: null,
  profile: null,
  canEdit: false,
  offline: false,
  diaries: [],
};

/** Decides whose diary is open: the selected one, or the last one until the session is known. */
export function createDiaryChoice(
  desk: WorkoutDesk,
  { storage }: Pick<EnginePorts, 'storage'>,
  { openDiary, backOnline }: { openDiary: (next: OpenDiary) => void; backOnline: () => void },
) {
  let session = SIGNED_OUT;
  let remembered: RememberedProfile | null = null;
  let isRead = false;

  function remember(next: RememberedProfile | null) {
    isRead = true;
    remembered = next;
    storage.saveLastProfile(next);
  }

  function choose() {
    const { token, profile } = session;
    // The remembered diary opens only for the sign-in that selected it, because the next person
    // must not get it.
    const isOurs = token !== null && remembered?.signIn === shortHash(token);
    const last = !profile && isOurs ? remembered : null;
    const next: OpenDiary = {
      diary: profile?.id ?? last?.id ?? null,
      account: session.account ?? last?.account ?? null,
      profile,
      canEdit: profile ? session.canEdit : (last?.canEdit ?? false),
    };
    const { diary, account } = desk.get();
    if (next.diary === diary && next.account === account) desk.publish(next);
    else openDiary(next);
  }

  return {
    async start() {
      const stored = await storage.loadLastProfile();
      if (isRead) return;
      isRead = true;
      remembered = stored;
      choose();
    },
    follow: (next: WorkoutSession) => {
      const before = session;
      session = next;
      if (before.token && !next.token) remember(null);
      const { token, account, profile, canEdit } = next;
      const isNew =
        profile?.id !== before.profile?.id ||
        canEdit !== before.canEdit ||
        account !== before.account ||
        token !== before.token;
      if (profile && token && isNew) {
        remember({ id: profile.id, canEdit, account, signIn: shortHash(token) });
      }
      choose();
      if (before.offline && !next.offline && desk.get().diary) backOnline();
    },
    forgetDevice: () => {
      remember(null);
      choose();
    },
  };
}
