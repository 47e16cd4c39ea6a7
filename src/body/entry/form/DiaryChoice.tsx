import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ManualEntry } from '@/body/entry/form/useManualEntry';
import { Group } from '@/foundation/ui/Group';
import { Option } from '@/foundation/ui/Option';
import { Row } from '@/foundation/ui/Row';

/** More would push the fields out of sight: a coach may have dozens of diaries. */
const SHOWN = 4;

/** Whose measurement it is. */
export function DiaryChoice({ entry }: { entry: ManualEntry }) {
  const { diaries, diary, chooseDiary } = entry;
  const [open, setOpen] = useState(diaries.length <= SHOWN);
  if (diaries.length < 2) return null;
  if (!open && diary) {
    return (
      <Group>
        <Row title="Дневник" value={diary.display_name} onPress={() => setOpen(true)} />
      </Group>
    );
  }
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Дневник" style={styles.diaries}>
      {diaries.map(({ id, display_name }) => (
        <Option
          key={id}
          title={display_name}
          on={id === diary?.id}
          onPress={() => {
            chooseDiary(id);
            setOpen(diaries.length <= SHOWN);
          }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ diaries: { gap: 8 } });
