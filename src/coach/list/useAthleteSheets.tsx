import { useCallback, useState } from 'react';

import { AthleteMenu } from '@/coach/list/actions/AthleteMenu';
import { LeaveSheet } from '@/coach/list/actions/LeaveSheet';
import type { AthleteActions } from '@/coach/list/actions/useAthleteActions';
import { ReinviteSheet } from '@/coach/list/adding/ReinviteSheet';
import { awaitingAthlete } from '@/coach/list/awaitingAthlete';
import { changeAthlete } from '@/coach/list/coachAthletesStore';
import type { RowFrame } from '@/foundation/ui/sheet/menuPlace';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import type { Profile } from '@/records/accountRecords';
import { canLeave } from '@/session/diaries';
import { PhotoSheet } from '@/session/PhotoSheet';
import { useVandelorix } from '@/session/useVandelorix';

type Sheet = 'menu' | 'leave' | 'invite' | 'photo';
export type ShowSheet = (sheet: Sheet, profile: Profile, anchor?: RowFrame) => void;

interface Open {
  sheet: Sheet;
  profile: Profile;
  anchor?: RowFrame;
  /** Why it failed. */
  error?: string;
}

/** What opens over one athlete of the list or on his own screen, one at a time. */
export function useAthleteSheets(actions: Pick<AthleteActions, 'archive' | 'leave' | 'pending'>) {
  const userId = useVandelorix(({ session }) => session?.user.id) ?? '';
  const [open, setOpen] = useState<Open | null>(null);

  const show = useCallback<ShowSheet>(
    (sheet, profile, anchor) => setOpen({ sheet, profile, anchor }),
    [],
  );
  const close = () => setOpen(null);
  const of = (sheet: Sheet) => (open?.sheet === sheet ? open.profile : null);
  const menuOf = of('menu');
  const leaving = of('leave');
  const { content: photoOf } = useLastContent(of('photo'));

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
        onInvite={menuOf && awaitingAthlete(menuOf) ? () => show('invite', menuOf) : undefined}
        onPhoto={menuOf && menuOf.role !== 'viewer' ? () => show('photo', menuOf) : undefined}
        onArchive={archive}
        onLeave={() => menuOf && show('leave', menuOf)}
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
          visible={open?.sheet === 'photo'}
          onClose={close}
          onChanged={photo_version => changeAthlete(photoOf.id, { photo_version })}
        />
      )}
    </>
  );
  return { show, sheets, isOpen: open !== null, menuId: menuOf?.id };
}
