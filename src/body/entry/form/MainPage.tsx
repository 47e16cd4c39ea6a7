import { DiaryChoice } from '@/body/entry/form/DiaryChoice';
import type { ManualEntry } from '@/body/entry/form/useManualEntry';
import { ValueRows } from '@/body/entry/form/ValueRows';
import { primaryFields } from '@/body/entry/measurementFields';
import { dayAndMonth, parseDay } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { Group, GroupTitle } from '@/foundation/ui/Group';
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
