import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';
import { Button } from '@/foundation/ui/Button';
import { Chip } from '@/foundation/ui/Chip';
import { GroupTitle } from '@/foundation/ui/Group';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { PlusIcon } from '@/foundation/ui/icons/Glyphs';
import { CheckIcon, CloseIcon } from '@/foundation/ui/icons/Icons';
import { MainButton } from '@/foundation/ui/MainButton';
import { OutlineButton } from '@/foundation/ui/OutlineButton';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Segmented } from '@/foundation/ui/Segmented';
import { TextField } from '@/foundation/ui/TextField';
import { RecordBadge } from '@/workout-ui/RecordBadge';

const PERIODS = [
  { id: 'week', label: 'Неделя' },
  { id: 'month', label: 'Месяц' },
  { id: 'year', label: 'Год' },
] as const;

const KINDS = ['main', 'hero', 'inverse', 'outlined', 'soft', 'quiet'] as const;
const SIZES = ['large', 'medium', 'small'] as const;
const CHIP_LOOKS = ['outlined', 'inverse', 'main'] as const;

export function KitControls() {
  const { colors } = useTheme();
  const [period, setPeriod] = useState<(typeof PERIODS)[number]['id']>('week');
  const [busy, setBusy] = useState(false);
  const [on, setOn] = useState(true);

  function work() {
    setBusy(true);
    setTimeout(() => setBusy(false), 2000);
  }

  return (
    <>
      <GroupTitle heading>Кнопки и поля</GroupTitle>
      <MainButton label="Сохранить" busy={busy} onPress={work} />
      <MainButton label="Недоступно" disabled onPress={() => undefined} />
      <PrimaryPill label="Начать тренировку" onPress={() => undefined} />
      <PrimaryPill label="Повторить" outlined onPress={() => undefined} />
      <PrimaryPill label="Недоступно" disabled onPress={() => undefined} />
      <OutlineButton label="Перенести" onPress={() => undefined} />
      <OutlineButton label="Убрать из плана" tone="danger" onPress={() => undefined} />
      {KINDS.map(kind => (
        <View key={kind} style={styles.row}>
          {SIZES.map(size => (
            <Button key={size} kind={kind} size={size} label="Начать" onPress={work} />
          ))}
          <Button
            kind={kind}
            danger={kind !== 'hero' && kind !== 'inverse'}
            icon={PlusIcon}
            label="Убрать"
            onPress={work}
          />
        </View>
      ))}
      <Segmented role="tab" options={PERIODS} value={period} onChange={setPeriod} />
      {CHIP_LOOKS.map(look => (
        <View key={look} style={styles.row}>
          <Chip look={look} label="Грудь" on={on} onPress={() => setOn(true)} />
          <Chip look={look} label="Спина" on={!on} onPress={() => setOn(false)} />
          <Chip ticked count={8} look={look} label="Ноги" on={on} onPress={() => setOn(!on)} />
        </View>
      ))}
      <View style={styles.row}>
        <Badge>Программа</Badge>
        <Badge dashed>Без плана</Badge>
        <Badge fill={colors.panelSoft}>Моя</Badge>
        <RecordBadge />
      </View>
      <TextField caption="Имя" accessibilityLabel="Имя" placeholder="Например, Илья" />
      <View style={styles.icons}>
        <Chevron />
        <CloseIcon color={colors.faint} />
        <CheckIcon size={16} color={colors.done} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, flexWrap: 'wrap', gap: 10 },
  icons: { ...inRow, gap: 20, paddingVertical: 8 },
});
