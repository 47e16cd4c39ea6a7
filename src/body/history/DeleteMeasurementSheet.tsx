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
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';
import type { Measurement } from '@/records/accountRecords';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface DeleteMeasurementSheetProps {
  measurement: Measurement | null;
  onClose: () => void;
  /** Resolves with what went wrong; without a text the caller takes the measurement away. */
  onConfirm: (measurement: Measurement) => Promise<string | null>;
}

export function DeleteMeasurementSheet({
  measurement,
  onClose,
  onConfirm,
}: DeleteMeasurementSheetProps) {
  const { content, opening } = useShown(measurement, measurement?.id);
  const [deleting, setDeleting] = useState<number | null>(null);
  if (!content) return null;
  const busy = deleting === opening;
  const confirm = async () => {
    setDeleting(opening);
    const failed = await onConfirm(content);
    // After a success nothing can be pressed until the sheet has gone.
    if (failed) setDeleting(null);
    return failed;
  };
  const close = () => {
    if (!busy) onClose();
  };
  return (
    <Sheet visible={measurement !== null} label="Удалить замер" onClose={close}>
      <Question
        key={opening}
        measurement={content}
        busy={busy}
        onConfirm={confirm}
        onClose={close}
      />
    </Sheet>
  );
}

interface QuestionProps {
  measurement: Measurement;
  busy: boolean;
  onConfirm: () => Promise<string | null>;
  onClose: () => void;
}

function Question({ measurement, busy, onConfirm, onClose }: QuestionProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const [error, setError] = useState('');
  const figures = figuresOf(measurement);
  const figure = { flexBasis: 70 * useTextScale(), backgroundColor: colors.panelSoft };
  const confirm = async () => {
    setError('');
    setError((await onConfirm()) ?? '');
  };
  return (
    <View style={styles.question}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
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
      <Text style={[styles.words, { color: colors.muted }]}>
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
