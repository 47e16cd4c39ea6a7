import { StyleSheet, View } from 'react-native';

import { NumberField } from '@/body/entry/form/NumberField';
import type { ManualEntry } from '@/body/entry/form/useManualEntry';
import { useNextField } from '@/body/entry/form/useNextField';
import { fieldLabel, type MeasurementField } from '@/body/entry/measurementFields';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';

interface ValueRowsProps {
  entry: ManualEntry;
  fields: readonly MeasurementField[];
}

export function ValueRows({ entry, fields }: ValueRowsProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const { fieldOf } = useNextField(fields.map(({ id }) => id));
  return (
    <Group>
      <View style={styles.rows}>
        {fields.map(field => (
          <View key={field.id} style={[styles.row, large && styles.stacked]}>
            <Text aria-hidden style={[styles.label, { color: colors.text }]}>
              {fieldLabel(field)}
            </Text>
            <NumberField
              {...fieldOf(field.id)}
              label={fieldLabel(field)}
              value={entry.draft?.[field.id] ?? ''}
              onText={text => entry.type(field.id, text)}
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
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  stacked: { flexDirection: 'column', alignItems: 'stretch', gap: 4 },
  label: { flex: 1, ...face('semibold', 15) },
  narrow: { width: 116 },
});
