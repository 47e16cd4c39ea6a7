import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { LeaveSheet } from '@/coach/list/actions/LeaveSheet';
import { useAthleteActions } from '@/coach/list/actions/useAthleteActions';
import { ReinviteSheet } from '@/coach/list/adding/ReinviteSheet';
import { awaitingAthlete } from '@/coach/list/awaitingAthlete';
import { tellList } from '@/coach/list/listToastStore';
import { coachStyles } from '@/coach/ui/coachStyles';
import { Button } from '@/foundation/ui/Button';
import { useOpenSection } from '@/navigation/useOpenSection';
import type { Profile } from '@/records/accountRecords';
import { canLeave } from '@/session/diaries';
import { PhotoSheet } from '@/session/PhotoSheet';
import { useVandelorix } from '@/session/useVandelorix';

interface AthleteMenuRowProps {
  athlete: Profile;
  open: boolean;
  close: () => void;
  onNote: (() => void) | null;
  onPhoto: (version: NonNullable<Profile['photo_version']> | null) => void;
  onLeave: (leaving: boolean) => void;
}

/** What can be done with the athlete's diary, and the sheets that belong to it. */
export function AthleteMenuRow(props: AthleteMenuRowProps) {
  const { athlete, open, close, onNote, onPhoto, onLeave } = props;
  const navigation = useNavigation();
  const openSection = useOpenSection();
  const canEdit = useVandelorix(session => session.canEdit);
  const userId = useVandelorix(({ session }) => session?.user.id) ?? '';
  const [sheet, setSheet] = useState<'photo' | 'invite' | 'leave' | null>(null);
  const [leaveError, setLeaveError] = useState<string | null>(null);
  // The list of athletes opens and tells how the action went.
  const actions = useAthleteActions(tellList);
  const isPending = actions.pending === athlete.id;

  const closeSheet = () => setSheet(null);
  /** Opens the list unless the coach has left this screen already. */
  function toList() {
    if (navigation.isFocused()) openSection('athletes-tab');
    else onLeave(false);
  }
  async function archive() {
    closeSheet();
    onLeave(true);
    await actions.archive(athlete);
    toList();
  }
  async function leave() {
    onLeave(true);
    const failure = await actions.leave(athlete);
    if (!failure) return toList();
    onLeave(false);
    setLeaveError(failure);
  }

  const items = [
    canEdit && { label: 'Фото', onPress: () => setSheet('photo') },
    { label: 'Заметка', disabled: onNote === null, onPress: () => onNote?.() },
    awaitingAthlete(athlete) && {
      label: 'Пригласить в дневник',
      onPress: () => setSheet('invite'),
    },
    !athlete.archived_at && {
      label: 'В архив',
      disabled: isPending,
      onPress: () => void archive(),
    },
    canLeave(athlete, userId) && {
      label: 'Отключиться',
      onPress: () => {
        setLeaveError(null);
        setSheet('leave');
      },
    },
  ].filter(item => item !== false);

  return (
    <>
      {open && (
        <View style={coachStyles.wrap}>
          {items.map(({ onPress, ...item }) => (
            <Button
              key={item.label}
              {...item}
              kind="outlined"
              size="small"
              onPress={() => {
                close();
                onPress();
              }}
            />
          ))}
        </View>
      )}
      <PhotoSheet
        profile={athlete}
        visible={sheet === 'photo'}
        onClose={closeSheet}
        onChanged={onPhoto}
      />
      <ReinviteSheet profile={sheet === 'invite' ? athlete : null} onClose={closeSheet} />
      <LeaveSheet
        profile={sheet === 'leave' ? athlete : null}
        busy={isPending}
        error={leaveError}
        onLeave={() => void leave()}
        onArchiveInstead={() => void archive()}
        onClose={closeSheet}
      />
    </>
  );
}
