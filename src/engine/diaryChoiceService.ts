import type {
  EnginePorts,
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
};

/** Decides whose diary is open: the selected one, or the last one until the session is known. */
export function createDiaryChoice(
  desk: WorkoutDesk,
  { storage }: Pick<EnginePorts, 'storage'>,
  { openDiary, backOnline }: { openDiary: () => void; backOnline: () => void },
) {
  let session = SIGNED_OUT;
  let remembered: RememberedProfile | null = null;
  let isRead = false;

  function remember(next: RememberedProfile | null) {
    isRead = true;
    if (JSON.stringify(next) === JSON.stringify(remembered)) return;
    remembered = next;
    storage.saveLastProfile(next);
  }

  /** The next person to sign in must not get the previous one's diary. */
  function servesThisSignIn({ signIn, account }: RememberedProfile): boolean {
    if (!session.token) return false;
    if (signIn && signIn !== shortHash(session.token)) return false;
    return !session.account || !account || account === session.account;
  }

  function choose() {
    const { profile } = session;
    const last = !profile && remembered && servesThisSignIn(remembered) ? remembered : null;
    const before = desk.get();
    const diary = profile?.id ?? last?.id ?? null;
    const account = session.account ?? last?.account ?? null;
    const canEdit = profile ? session.canEdit : (last?.canEdit ?? false);
    if (before.profile !== profile || before.canEdit !== canEdit) {
      desk.publish({ profile, canEdit });
    }
    if (before.diary === diary && before.account === account) return;
    desk.publish({ diary, account });
    openDiary();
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
