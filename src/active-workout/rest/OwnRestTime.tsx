import { StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

export interface TypedTime {
  minutes: string;
  seconds: string;
}

interface OwnRestTimeProps {
  time: TypedTime;
  onChange: (time: TypedTime) => void;
  wrong: boolean;
}

/** Two fields for a rest of the user's own. */
export function OwnRestTime({ time, onChange, wrong }: OwnRestTimeProps) {
  const hint =
    Number(time.seconds) >= 60 ? 'Секунды — от 0 до 59' : 'Введите время от 0:01 до 99:59';
  return (
    <View style={styles.body}>
      <View style={styles.fields}>
        <TimeText
          autoFocus
          label="Минуты"
          value={time.minutes}
          onChange={minutes => onChange({ ...time, minutes })}
        />
        <TimeText
          label="Секунды"
          value={time.seconds}
          onChange={seconds => onChange({ ...time, seconds })}
        />
      </View>
      {wrong && <ErrorText>{hint}</ErrorText>}
    </View>
  );
}

interface TimeTextProps {
  label: string;
  value: string;
  onChange: (text: string) => void;
  autoFocus?: boolean;
}

function TimeText({ label, value, onChange, autoFocus }: TimeTextProps) {
  return (
    <View style={styles.field}>
      <TextField
        caption={label}
        accessibilityLabel={label}
        autoFocus={autoFocus}
        inputMode="numeric"
        maxLength={2}
        selectTextOnFocus
        value={value}
        onChangeText={onChange}
        style={[styles.input, tabular]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: 12, paddingVertical: 8 },
  fields: { flexDirection: 'row', gap: 12 },
  field: { flex: 1 },
  input: { minHeight: 64, fontFamily: fonts.heavy, fontSize: 28, textAlign: 'center' },
});
