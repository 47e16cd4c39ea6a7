import { StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { hasScreenKeyboard } from '@/platform/keyboard';

export interface TypedTime {
  minutes: string;
  seconds: string;
}

interface OwnRestTimeProps {
  time: TypedTime;
  onChange: (time: TypedTime) => void;
  onSubmit: () => void;
  wrong: boolean;
}

const FIELDS = [
  ['minutes', 'Минуты'],
  ['seconds', 'Секунды'],
] as const;

/** Two fields for a rest of the user's own. */
export function OwnRestTime({ time, onChange, onSubmit, wrong }: OwnRestTimeProps) {
  const hint =
    Number(time.seconds) >= 60 ? 'Секунды — от 0 до 59' : 'Введите время от 0:01 до 99:59';
  return (
    <View style={styles.body}>
      <View style={styles.fields}>
        {FIELDS.map(([part, caption]) => (
          <View key={part} style={styles.field}>
            <TextField
              caption={caption}
              accessibilityLabel={caption}
              autoFocus={part === 'minutes'}
              inputMode="numeric"
              maxLength={2}
              selectTextOnFocus
              value={time[part]}
              onChangeText={text => onChange({ ...time, [part]: text })}
              // On the screen's keyboard this key ends the typing.
              onSubmitEditing={hasScreenKeyboard() ? undefined : onSubmit}
              style={[styles.input, tabular]}
            />
          </View>
        ))}
      </View>
      {wrong && <ErrorText>{hint}</ErrorText>}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: 12, paddingVertical: 8 },
  fields: { flexDirection: 'row', gap: 12 },
  field: { flex: 1 },
  input: { minHeight: 64, fontFamily: fonts.heavy, fontSize: 28, textAlign: 'center' },
});
