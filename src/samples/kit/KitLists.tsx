import { useState } from 'react';

import { useTheme } from '@/foundation/theme/useTheme';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Option } from '@/foundation/ui/Option';
import { Row } from '@/foundation/ui/Row';
import { Toggle } from '@/foundation/ui/Toggle';

const GOALS = ['Сила', 'Масса', 'Тонус'];
const EQUIPMENT = ['Штанга', 'Гантели', 'Турник'];

export function KitLists() {
  const { colors } = useTheme();
  const [timer, setTimer] = useState(true);
  const [sound, setSound] = useState(false);
  const [goal, setGoal] = useState('Сила');
  const [equipment, setEquipment] = useState<readonly string[]>(['Штанга']);
  const flip = (item: string) =>
    setEquipment(now => (now.includes(item) ? now.filter(x => x !== item) : [...now, item]));

  return (
    <>
      <GroupTitle heading>Списки</GroupTitle>
      <GroupTitle>Настройки</GroupTitle>
      <Group>
        <Row title="Единицы" value="Килограммы, километры" onPress={() => undefined} />
        <Row
          divider
          title="Таймер отдыха"
          hint="Запускается после каждого подхода"
          right={<Toggle label="Таймер отдыха" value={timer} onChange={setTimer} />}
        />
        <Row
          divider
          title="Звук"
          right={
            <Toggle
              label="Звук"
              value={sound}
              activeColor={colors.primaryButton}
              onChange={setSound}
            />
          }
        />
        <Row divider title="Версия приложения" value="1.0.0" />
        <Row
          divider
          title="Длинное название, которое в одну строку не помещается"
          value="и значение"
          onPress={() => undefined}
        />
      </Group>
      <GroupTitle>Один ответ</GroupTitle>
      {GOALS.map(title => (
        <Option key={title} title={title} on={title === goal} onPress={() => setGoal(title)} />
      ))}
      <GroupTitle>Несколько ответов</GroupTitle>
      {EQUIPMENT.map(title => (
        <Option
          key={title}
          multiple
          title={title}
          hint={title === 'Штанга' ? 'Гриф 20 кг и блины' : undefined}
          on={equipment.includes(title)}
          onPress={() => flip(title)}
        />
      ))}
    </>
  );
}
