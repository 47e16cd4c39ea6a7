import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dateLong } from '@/foundation/language/days';
import { fixed1, NBSP, typo } from '@/foundation/language/russian';
import { fixedWeightText } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import type { Measurement } from '@/records/accountRecords';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface DeleteMeasurementSheetProps {
  measurement: Measurement | null;
  onClose: () => void;
  /** Resolves with what went wrong; without a text the caller takes the measurement away. */
  onConfirm: (measurement: Measurement) => Promise<string | null>;
}

export function DeleteMeasurementSheet({ measurement, ...answers }: DeleteMeasurementSheetProps) {
  const { content, opening } = useLastContent(measurement, measurement?.id);
  if (!content) return null;
  return <Question key={opening} visible={!!measurement} measurement={content} {...answers} />;
}

interface QuestionProps extends DeleteMeasurementSheetProps {
  /** False while it slides away. */
  visible: boolean;
  measurement: Measurement;
}

function Question({ visible, measurement, onClose, onConfirm }: QuestionProps) {
  const { colors, ink } = useTheme();
  const text = useProgressStyles();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const figures = figuresOf(measurement);
  const figure = { flexBasis: 70 * useTextScale(), backgroundColor: colors.panelSoft };
  const close = () => {
    if (!busy) onClose();
  };
  const confirm = async () => {
    setBusy(true);
    setError('');
    const failed = await onConfirm(measurement);
    // After a success nothing can be pressed until the sheet has gone.
    setBusy(!failed);
    setError(failed ?? '');
  };
  return (
    <Sheet visible={visible} label="Удалить замер" onClose={close}>
      <View style={styles.question}>
        <Text accessibilityRole="header" style={[styles.title, ink.text]}>
          {`Удалить замер ${dateLong(measurement.measured_on)}?`}
        </Text>
        {figures.length > 0 && (
          <View style={[text.tileGrid3, styles.figures]}>
            {figures.map(({ label, value }) => (
              <View key={label} style={[text.tile, figure]}>
                <Text style={text.small}>{label}</Text>
                <Text style={text.strong}>{value}</Text>
              </View>
            ))}
          </View>
        )}
        <Text style={[styles.words, ink.muted]}>
          {typo(
            'Графики и сравнения пересчитаются без него. Сразу после удаления замер можно вернуть.',
          )}
        </Text>
        <ErrorText>{error}</ErrorText>
        <Button
          label={busy ? `Удаляем${NBSP}…` : 'Удалить замер'}
          kind="outlined"
          size="large"
          danger
          disabled={busy}
          onPress={() => void confirm()}
        />
        <Button label="Отмена" kind="quiet" size="small" disabled={busy} onPress={onClose} />
      </View>
    </Sheet>
  );
}

function figuresOf(measurement: Measurement) {
  const { weight_kg, skeletal_muscle_mass_kg, body_fat_percent } = measurement;
  const figures = [
    { label: 'Вес', v: weight_kg, print: fixedWeightText },
    { label: 'Мышцы', v: skeletal_muscle_mass_kg, print: fixedWeightText },
    { label: 'Жир', v: body_fat_percent, print: (percent: number) => `${fixed1(percent)}%` },
  ];
  return figures.flatMap(({ label, v, print }) =>
    typeof v === 'number' ? [{ label, value: print(v) }] : [],
  );
}

const styles = StyleSheet.create({
  question: { gap: 14 },
  figures: { flexWrap: 'wrap' },
  title: face('heavy', 20),
  words: face('regular', 15, 22),
});
