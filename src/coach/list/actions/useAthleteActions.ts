import { useMemo, useState } from 'react';

import { apiClient } from '@/api/client';
import { invalidateAthletes } from '@/coach/list/coachAthletesStore';
import { typo } from '@/foundation/language/russian';
import { asApiError, NO_SIGNAL } from '@/foundation/store/failures';
import type { ToastHandle } from '@/foundation/toast/useToast';
import type { Profile } from '@/records/accountRecords';
import { accessErrorMessage, PROFILE_GONE } from '@/session/accessErrors';
import { useVandelorix } from '@/session/useVandelorix';

export interface AthleteActions {
  archive: (profile: Profile) => Promise<void>;
  restore: (profile: Profile) => Promise<void>;
  /** Null on success, else a text for the user. */
  leave: (profile: Profile) => Promise<string | null>;
  /** The diary whose archiving, return or leaving is under way. */
  pending: string | null;
}

/** Archives athletes' diaries, brings them back, or gives up the access to them. */
export function useAthleteActions(show: ToastHandle['show']): AthleteActions {
  const token = useVandelorix(session => session.token);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const updateSession = useVandelorix(session => session.updateSession);
  const refresh = useVandelorix(session => session.refresh);
  const [pending, setPending] = useState<string | null>(null);

  const actions = useMemo(() => {
    /** Null on success, else a text for the user. */
    async function run(id: string, call: () => Promise<void>, fallback: string) {
      setPending(id);
      try {
        await call();
        invalidateAthletes();
        return null;
      } catch (failure) {
        // The coach has lost the access to the diary, so the session is loaded anew.
        if (asApiError(failure)?.status === 403) void refresh();
        return accessErrorMessage(failure, fallback, PROFILE_GONE);
      } finally {
        setPending(null);
      }
    }

    async function setArchived({ id }: Profile, archived: boolean): Promise<string | null> {
      if (!token) return typo(NO_SIGNAL);
      const call = archived ? apiClient.archiveProfile : apiClient.unarchiveProfile;
      return run(
        id,
        async () => {
          const { archived_at } = await call(token, id);
          updateSession(session => ({
            ...session,
            profiles: session.profiles.map(one => (one.id === id ? { ...one, archived_at } : one)),
          }));
        },
        archived ? 'Не удалось убрать в архив.' : 'Не удалось вернуть из архива.',
      );
    }

    async function restore(profile: Profile) {
      const failure = await setArchived(profile, false);
      if (failure) show({ message: failure });
    }

    async function archive(profile: Profile) {
      const failure = await setArchived(profile, true);
      if (failure) return show({ message: failure });
      show({
        message: typo(`${profile.display_name} в архиве`),
        actionLabel: 'Вернуть',
        onAction: async () => {
          const reason = await setArchived(profile, false);
          if (reason) throw new Error(reason);
        },
      });
    }

    async function leave({ id, display_name: name }: Profile): Promise<string | null> {
      if (!token || !userId) return typo(NO_SIGNAL);
      return run(
        id,
        async () => {
          await apiClient.deleteProfileAccess(token, id, userId);
          updateSession(session => ({
            ...session,
            profiles: session.profiles.filter(one => one.id !== id),
          }));
          show({ message: typo(`Вы отключились от дневника «${name}»`) });
        },
        'Не удалось отключиться.',
      );
    }

    return { archive, restore, leave };
  }, [token, userId, updateSession, refresh, show]);

  return useMemo(() => ({ ...actions, pending }), [actions, pending]);
}
