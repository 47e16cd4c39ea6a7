import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { DEFAULT_CHIP, parseStep, STEP_CHIPS } from '@/engine/weightSteps';
import { NBSP, typo } from '@/foundation/language/russian';
import { formatPlain, stepText, weightToKg, weightUnit } from '@/foundation/language/units';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Chip } from '@/foundation/ui/Chip';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import { weightStepValue } from '@/workout-ui/sheets/weightStepTexts';

interface WeightStepBodyProps {
  /** The exercise's own step. */
  stepKg: number | null;
  /** Null for no own step. */
  onPick: (kg: number | null) => void;
}

export function WeightStepBody({ stepKg, onPick }: WeightStepBodyProps) {
  const { ink, units } = useTheme();
  const current = weightStepValue(stepKg, units);
  const isCurrent = (step: number) => Math.abs(step - current) < 0.000001;
  const [typing, setTyping] = useState(!STEP_CHIPS[units].some(isCurrent));
  const [text, setText] = useState(typing ? formatPlain(current) : '');

  return (
    <View style={styles.body}>
      <Text style={[styles.note, ink.muted]}>
        {typo(`На столько меняют вес кнопки −${NBSP}и + у подходов этого упражнения.`)}
      </Text>
      <View accessibilityRole="radiogroup" accessibilityLabel="Шаг веса" style={styles.chips}>
        {STEP_CHIPS[units].map((step, index) => (
          <Chip
            key={step}
            label={stepText(step, units)}
            on={!typing && isCurrent(step)}
            minHeight={44}
            onPress={() => onPick(index === DEFAULT_CHIP ? null : weightToKg(step, units))}
          />
        ))}
        <Chip
          label="Свой"
          spoken="Свой шаг"
          on={typing}
          minHeight={44}
          onPress={() => setTyping(true)}
        />
      </View>
      {typing && <OwnStep text={text} onText={setText} onPick={onPick} />}
    </View>
  );
}

interface OwnStepProps {
  text: string;
  onText: (text: string) => void;
  onPick: (kg: number) => void;
}

function OwnStep({ text, onText, onPick }: OwnStepProps) {
  const { ink, units } = useTheme();
  const kg = parseStep(text, units);
  const wrong = text !== '' && kg === null;
  const done = () => {
    if (kg !== null) onPick(kg);
  };
  return (
    <>
      <View style={styles.own}>
        <TextField
          autoFocus
          selectTextOnFocus
          accessibilityLabel={`Свой шаг, ${weightUnit(units)}`}
          wrong={wrong}
          inputMode="decimal"
          returnKeyType="done"
          placeholder={units === 'metric' ? '0,25–50' : '0,5–110'}
          value={text}
          onChangeText={onText}
          onSubmitEditing={done}
          style={styles.field}
        />
        <Text style={[styles.unit, ink.muted]}>{weightUnit(units)}</Text>
        <Button label="Готово" disabled={kg === null} onPress={done} />
      </View>
      {wrong && <ErrorText>От 0,25 до 50 кг</ErrorText>}
    </>
  );
}

const styles = StyleSheet.create({
  body: { gap: 12, paddingBottom: 8 },
  note: face('regular', 14),
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  own: { ...inRow, gap: 10 },
  field: { flex: 1 },
  unit: face('semibold', 15),
});
