import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { MyCoachSheet } from '@/coach/my-coach/MyCoachSheet';
import { useMyCoaches } from '@/coach/my-coach/useMyCoaches';
import { Row } from '@/foundation/ui/Row';
import { onForeground } from '@/platform/appState';
import type { ProfileAccessEntry } from '@/records/accountRecords';
import { useOwnProfile } from '@/session/useDiaries';

/** Only for the owner of a diary of his own. */
export function MyCoachRow({ style }: { style?: StyleProp<ViewStyle> }) {
  const own = useOwnProfile();
  return own?.role === 'owner' ? <MyCoach profileId={own.id} style={style} /> : null;
}

interface MyCoachProps {
  profileId: string;
  style?: StyleProp<ViewStyle>;
}

export function MyCoach({ profileId, style }: MyCoachProps) {
  const { coaches, load } = useMyCoaches(profileId);
  const [open, setOpen] = useState(false);
  /** Each opening starts without the error and the code of the one before. */
  const [opening, setOpening] = useState(0);

  // The coach may have used the code meanwhile, so the list loads at each return; the first time it
  // does so by itself.
  const wasAway = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (wasAway.current) void load();
      wasAway.current = true;
      return onForeground(() => void load());
    }, [load]),
  );

  function show() {
    setOpening(opening + 1);
    setOpen(true);
    void load();
  }

  function close() {
    setOpen(false);
    void load();
  }

  return (
    <>
      <Row
        title="Мой тренер"
        value={coaches ? namesOf(coaches) : undefined}
        onPress={show}
        style={style}
      />
      <MyCoachSheet
        visible={open}
        opening={opening}
        profileId={profileId}
        coaches={coaches ?? []}
        load={load}
        onClose={close}
      />
    </>
  );
}

function namesOf(coaches: ProfileAccessEntry[]): string {
  return coaches.map(coach => coach.display_name).join(', ') || 'Не подключён';
}
