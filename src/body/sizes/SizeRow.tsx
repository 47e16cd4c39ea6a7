import { View } from 'react-native';

import type { SizeRowView } from '@/body/sizes/sizeRows';
import { ValueLine, valueText } from '@/body/sizes/ValueLine';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAs } from '@/platform/accessibility';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface SizeRowProps {
  row: SizeRowView;
  /** True when the day stands in the row itself and not over several rows. */
  alone: boolean;
  /** Opens the day; without it the row is plain. */
  onPress?: (date: string) => void;
}

export function SizeRow({ row, alone, onPress }: SizeRowProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const { change } = row;
  const line = (
    <ValueLine
      swatch={row.isGirth ? colors.now : undefined}
      left={
        <>
          <Text style={[valueText.label, { color: colors.text }]}>
            {row.label}
            {row.tag !== '' && (
              <Text style={[valueText.tag, { color: colors.muted }]}>{` · ${row.tag}`}</Text>
            )}
          </Text>
          {alone && <Text style={text.small}>{row.origin}</Text>}
        </>
      }
      right={
        <>
          <Text style={[valueText.value, tabular, { color: colors.text }]}>{row.value}</Text>
          <Text
            style={[
              valueText.change,
              tabular,
              { color: !change ? colors.faint : change.toward ? colors.done : colors.muted },
            ]}
          >
            {change ? change.text : 'первый замер'}
          </Text>
        </>
      }
    />
  );
  if (!onPress) {
    return <View {...readAs(row.spoken)}>{line}</View>;
  }
  return (
    <Pressable
      accessibilityLabel={row.spoken}
      accessibilityHint="Открывает запись этой даты"
      pressedLook="card"
      onPress={() => onPress(row.date)}
    >
      {line}
    </Pressable>
  );
}
