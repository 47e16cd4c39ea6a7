import { StyleSheet, View } from 'react-native';

import type { ManualEntry } from '@/body/entry/form/useManualEntry';
import { fieldLabel, type MeasurementField } from '@/body/entry/measurementFields';
import { NumberField } from '@/body/NumberField';
import { useNextField } from '@/body/useNextField';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';
import { hasScreenKeyboard } from '@/platform/keyboard';

interface ValueRowsProps {
  entry: ManualEntry;
  fields: readonly MeasurementField[];
}

export function ValueRows({ entry, fields }: ValueRowsProps) {
  const { ink } = useTheme();
  const large = useLargeText();
  const { fieldOf } = useNextField();
  const keys = fields.map(({ id }) => id);
  return (
    <Group>
      <View style={styles.rows}>
        {fields.map((field, index) => (
          <View key={field.id} style={[styles.row, large && styles.stacked]}>
            <Text aria-hidden style={[styles.label, ink.text]}>
              {fieldLabel(field)}
            </Text>
            <NumberField
              {...fieldOf(field.id, keys)}
              autoFocus={index === 0 && !hasScreenKeyboard()}
              accessibilityLabel={fieldLabel(field)}
              placeholder="—"
              value={entry.draft?.[field.id] ?? ''}
              onChangeText={text => entry.type(field.id, text)}
              style={!large && styles.narrow}
            />
          </View>
        ))}
      </View>
    </Group>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 8, paddingHorizontal: 16, paddingVertical: 14 },
  row: { ...inRow, gap: 12 },
  stacked: { flexDirection: 'column', alignItems: 'stretch', gap: 4 },
  label: { flex: 1, ...face('semibold', 15) },
  narrow: { width: 116 },
});
