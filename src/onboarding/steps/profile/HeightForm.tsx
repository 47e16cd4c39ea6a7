import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { round } from '@/foundation/language/round';
import { NBSP, parseDecimal, withUnit } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { SCROLL_MARGIN_STYLE, TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { FormHint } from '@/onboarding/steps/profile/FormHint';
import { SaveAnswerButton } from '@/onboarding/steps/profile/SaveAnswerButton';
import type { ProfileSaves } from '@/onboarding/steps/profile/useProfileSaves';
import { formatDecimal, HEIGHT_RANGE } from '@/training-data/goals/questionnaire';

const OUT_OF_RANGE = `Рост от${NBSP}${HEIGHT_RANGE.min} до${NBSP}${withUnit(HEIGHT_RANGE.max, 'см')}`;

export function HeightForm({ known, saves }: { known: number | null; saves: ProfileSaves }) {
  const { ink } = useTheme();
  const [text, setText] = useState(() => (known ? formatDecimal(known) : ''));
  const [error, setError] = useState('');

  function submit() {
    const height = parseDecimal(text);
    if (height === null || height < HEIGHT_RANGE.min || height > HEIGHT_RANGE.max) {
      return setError(OUT_OF_RANGE);
    }
    saves.saveProfile({ default_height_cm: round(height, 1) });
  }

  return (
    <>
      <FormHint>Нужен для расчётов в замерах InBody.</FormHint>
      <View style={styles.line}>
        <TextField
          autoFocus
          accessibilityLabel="Рост, см"
          wrong={error !== ''}
          keyboardType="decimal-pad"
          inputMode="decimal"
          returnKeyType="done"
          maxLength={5}
          placeholder="180"
          value={text}
          onChangeText={typed => {
            setText(typed);
            setError('');
          }}
          onSubmitEditing={submit}
          style={[SCROLL_MARGIN_STYLE, styles.field, tabular]}
        />
        <Text style={[styles.unit, ink.muted]}>см</Text>
      </View>
      <SaveAnswerButton saves={saves} error={error} disabled={!text.trim()} onPress={submit} />
    </>
  );
}

const styles = StyleSheet.create({
  line: { ...inRow, gap: 10 },
  field: { flex: 1, fontFamily: fonts.heavy, fontSize: 22 },
  unit: face('semibold', 16),
});
