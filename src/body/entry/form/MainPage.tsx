import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ManualEntry } from '@/body/entry/form/useManualEntry';
import { ValueRows } from '@/body/entry/form/ValueRows';
import { primaryFields } from '@/body/entry/measurementFields';
import { dayAndMonth, parseDay } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Option } from '@/foundation/ui/Option';
import { Row } from '@/foundation/ui/Row';

export function MainPage({ entry }: { entry: ManualEntry }) {
  const date = entry.day ? parseDay(entry.day) : null;
  return (
    <>
      <DiaryChoice entry={entry} />
      <Group>
        <Row
          title="Дата"
          value={date ? dayAndMonth(date) + NBSP + date.getFullYear() : 'Выбрать'}
          onPress={entry.togglePicker}
        />
      </Group>
      {entry.picksDay && <MonthCalendar picker value={date} onChange={entry.pickDay} />}
      <GroupTitle heading>Основные показатели</GroupTitle>
      <ValueRows entry={entry} fields={primaryFields} />
      <Group>
        <Row title="Другие показатели" onPress={() => entry.open('other')} />
        <Row divider title="Сегменты тела" onPress={() => entry.open('segments')} />
      </Group>
    </>
  );
}

/** More would push the fields out of sight: a coach may have dozens of diaries. */
const SHOWN = 4;

/** Whose measurement it is. */
function DiaryChoice({ entry }: { entry: ManualEntry }) {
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

const styles = StyleSheet.create({
  diaries: { gap: 8 },
});
