import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { StepButton } from '@/foundation/ui/StepButton';
import { Text } from '@/foundation/ui/Text';
import { useFieldBox } from '@/foundation/ui/TextField';
import { TextInput } from '@/foundation/ui/TextInput';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { stepText } from '@/workout-ui/one-rep-max/manualOneRm';

interface NumberFieldProps {
  label: string;
  /** What the step buttons change, as the screen reader says it. */
  name: string;
  decimal?: boolean;
  step: number;
  least?: number;
  value: string;
  wrong: boolean;
  onChange: (text: string) => void;
}

/** A number between a minus and a plus. */
export function NumberField({
  label,
  name,
  decimal = false,
  step,
  least = 0,
  value,
  wrong,
  onChange,
}: NumberFieldProps) {
  const { ink } = useTheme();
  const { box, focus } = useFieldBox({ wrong });
  return (
    <View style={styles.field}>
      <Text aria-hidden style={[styles.label, ink.muted]}>
        {label}
      </Text>
      <View style={[styles.box, box]}>
        <StepButton
          label={`Меньше: ${name}`}
          onPress={() => onChange(stepText(value, step, -1, least))}
        />
        <TextInput
          accessibilityLabel={label}
          inputMode={decimal ? 'decimal' : 'numeric'}
          selectTextOnFocus
          maxFontSizeMultiplier={1.5}
          value={value}
          onChangeText={onChange}
          {...focus}
          style={[styles.input, tabular, ink.text]}
        />
        <StepButton
          plus
          label={`Больше: ${name}`}
          onPress={() => onChange(stepText(value, step, 1, least))}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { flex: 1, gap: 6 },
  label: face('semibold', 13),
  box: { minHeight: 56, flexDirection: 'row', alignItems: 'stretch', overflow: 'hidden' },
  input: {
    flex: 1,
    minWidth: 0,
    padding: 0,
    fontFamily: fonts.heavy,
    fontSize: 20,
    textAlign: 'center',
  },
});
