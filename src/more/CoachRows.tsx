import { useRouter } from 'expo-router';
import { useRef, useState } from 'react';

import { AddAthleteSheet } from '@/coach/list/adding/AddAthleteSheet';
import { MyCoachRow } from '@/coach/my-coach/MyCoachRow';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { useIsCoach, useOwnProfile } from '@/session/useDiaries';

/** Who coaches me, and becoming a coach. */
export function CoachRows() {
  const router = useRouter();
  const hasCoachRow = useOwnProfile()?.role === 'owner';
  const isCoach = useIsCoach();
  const [adding, setAdding] = useState(false);
  const added = useRef(false);

  function close() {
    setAdding(false);
    if (added.current) router.push('/athletes-tab');
    added.current = false;
  }

  return (
    <>
      {(hasCoachRow || !isCoach) && (
        <>
          <GroupTitle>Тренер</GroupTitle>
          <Group>
            <MyCoachRow />
            {!isCoach && (
              <Row
                divider={hasCoachRow}
                title="Стать тренером"
                hint="Пригласите спортсмена, и появится вкладка «Спортсмены»"
                onPress={() => setAdding(true)}
              />
            )}
          </Group>
        </>
      )}
      {/* The first athlete makes the row above disappear, but the sheet must still show the
          invitation. */}
      <AddAthleteSheet
        visible={adding}
        onClose={close}
        onAdded={() => {
          added.current = true;
        }}
      />
    </>
  );
}
