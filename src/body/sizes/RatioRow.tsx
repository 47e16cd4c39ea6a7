import { View } from 'react-native';

import { ValueLine, valueText } from '@/body/sizes/ValueLine';
import { spaced } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAs } from '@/platform/accessibility';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface RatioRowProps {
  label: string;
  value: number;
  /** The norm. */
  note: string | null;
  over: boolean;
}

export function RatioRow({ label, value, note, over }: RatioRowProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const shown = value.toFixed(2).replace('.', ',');
  const norm = note ? `, ${spaced(note)}` : '';
  return (
    <View {...readAs(`${label}: ${shown}${norm}${over ? ', выше нормы' : ''}`)}>
      <ValueLine
        left={<Text style={[valueText.label, { color: colors.text }]}>{label}</Text>}
        right={
          <>
            <Text style={[valueText.value, tabular, { color: over ? colors.worse : colors.text }]}>
              {shown}
            </Text>
            {note && (
              <Text style={[text.tiny, over && { color: colors.worse }]}>
                {over ? `выше нормы · ${note}` : note}
              </Text>
            )}
          </>
        }
      />
    </View>
  );
}
