import { useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { MyCoachSheet } from '@/coach/my-coach/MyCoachSheet';
import { useMyCoaches } from '@/coach/my-coach/useMyCoaches';
import { Row } from '@/foundation/ui/Row';
import { useOnScreenReturn } from '@/foundation/useOnScreenReturn';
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
  // The coach may have used the code meanwhile.
  useOnScreenReturn(load);

  function show(visible: boolean) {
    setOpen(visible);
    void load();
  }

  return (
    <>
      <Row
        title="Мой тренер"
        value={coaches ? namesOf(coaches) : undefined}
        onPress={() => show(true)}
        style={style}
      />
      <MyCoachSheet
        visible={open}
        profileId={profileId}
        coaches={coaches ?? []}
        load={load}
        onClose={() => show(false)}
      />
    </>
  );
}

function namesOf(coaches: ProfileAccessEntry[]): string {
  return coaches.map(coach => coach.display_name).join(', ') || 'Не подключён';
}
