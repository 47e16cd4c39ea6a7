import { useMemo, useState } from 'react';

import { AthleteMenu } from '@/coach/list/actions/AthleteMenu';
import { LeaveSheet } from '@/coach/list/actions/LeaveSheet';
import type { AthleteActions } from '@/coach/list/actions/useAthleteActions';
import { ReinviteSheet } from '@/coach/list/adding/ReinviteSheet';
import { awaitingAthlete } from '@/coach/list/awaitingAthlete';
import type { RowFrame } from '@/foundation/ui/sheet/menuPlace';
import type { Profile } from '@/records/accountRecords';
import { canLeave } from '@/session/diaries';
import { PhotoSheet } from '@/session/PhotoSheet';
import { useVandelorix } from '@/session/useVandelorix';

type Kind = 'menu' | 'leave' | 'invite' | 'photo';

interface Open {
  kind: Kind;
  profile: Profile;
  anchor?: RowFrame;
  /** Why it failed. */
  error?: string;
}

/** What opens over one athlete of the list, one at a time. */
export function useAthleteSheets(actions: AthleteActions, onPhoto: () => void) {
  const userId = useVandelorix(({ session }) => session?.user.id) ?? '';
  const [open, setOpen] = useState<Open | null>(null);
  // Kept apart, because the photo's sheet needs its diary while it slides away.
  const [photoOf, setPhotoOf] = useState<Profile | null>(null);

  const calls = useMemo(
    () => ({
      menu: (profile: Profile, anchor: RowFrame) => setOpen({ kind: 'menu', profile, anchor }),
      invite: (profile: Profile) => setOpen({ kind: 'invite', profile }),
      photo: (profile: Profile) => {
        setPhotoOf(profile);
        setOpen({ kind: 'photo', profile });
      },
    }),
    [],
  );

  const close = () => setOpen(null);
  const of = (kind: Kind) => (open?.kind === kind ? open.profile : null);
  const menuOf = of('menu');
  const leaving = of('leave');

  function archive() {
    close();
    if (open) void actions.archive(open.profile);
  }
  async function leave(profile: Profile) {
    const error = await actions.leave(profile);
    // By now another athlete's sheet may be open.
    setOpen(now => (now !== open ? now : now && error ? { ...now, error } : null));
  }

  const sheets = (
    <>
      <AthleteMenu
        profile={menuOf}
        anchor={open?.anchor ?? null}
        canLeave={menuOf !== null && canLeave(menuOf, userId)}
        onInvite={menuOf && awaitingAthlete(menuOf) ? () => calls.invite(menuOf) : undefined}
        onPhoto={menuOf && menuOf.role !== 'viewer' ? () => calls.photo(menuOf) : undefined}
        onArchive={archive}
        onLeave={() => menuOf && setOpen({ kind: 'leave', profile: menuOf })}
        onClose={close}
      />
      <LeaveSheet
        profile={leaving}
        busy={leaving !== null && actions.pending === leaving.id}
        error={open?.error ?? null}
        onLeave={() => leaving && void leave(leaving)}
        onArchiveInstead={archive}
        onClose={close}
      />
      <ReinviteSheet profile={of('invite')} onClose={close} />
      {photoOf && (
        <PhotoSheet
          profile={photoOf}
          visible={open?.kind === 'photo'}
          onClose={close}
          onChanged={onPhoto}
        />
      )}
    </>
  );
  return { calls, sheets, isOpen: open !== null, menuId: menuOf?.id };
}
