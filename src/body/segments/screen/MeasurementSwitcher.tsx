import { StyleSheet, View } from 'react-native';

import { switcherTexts } from '@/body/segments/screen/switcherTexts';
import type { ShownSegments } from '@/body/segments/screen/useShownSegments';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Text } from '@/foundation/ui/Text';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** Steps between the measurements that have segments. */
export function MeasurementSwitcher({ shown }: { shown: ShownSegments }) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const { title, note } = switcherTexts(shown);
  return (
    <View role="group" accessibilityLabel="Замер" style={styles.row}>
      <Step label="Предыдущий замер" icon={Back} to={shown.previous} />
      <View style={styles.day}>
        <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
        <Text style={text.small}>{note}</Text>
      </View>
      <Step label="Следующий замер" icon={Forward} to={shown.next} />
    </View>
  );
}

interface StepProps {
  label: string;
  icon: typeof Back;
  to: Measurement | null;
}

function Step({ label, icon, to }: StepProps) {
  const { colors } = useTheme();
  const selectMeasurement = useVandelorix(session => session.selectMeasurement);
  return (
    <IconButton
      label={label}
      icon={icon}
      color={to ? colors.text : colors.border}
      disabled={!to}
      onPress={() => to && void selectMeasurement(to.id)}
    />
  );
}

const Back = ({ color }: { color: string }) => <Chevron left size={22} color={color} />;
const Forward = ({ color }: { color: string }) => <Chevron size={22} color={color} />;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4 },
  // The arrows stay where they are, whatever the date.
  day: { minWidth: 190, flexShrink: 1, alignItems: 'center' },
  title: { textAlign: 'center', ...face('heavy', 15) },
});
