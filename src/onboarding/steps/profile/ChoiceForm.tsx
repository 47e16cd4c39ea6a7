import { StyleSheet, View } from 'react-native';

import { ErrorText } from '@/foundation/ui/ErrorText';
import { Option } from '@/foundation/ui/Option';
import { FormHint } from '@/onboarding/steps/profile/FormHint';

interface ChoiceFormProps<Id extends string> {
  label: string;
  hint?: string;
  options: readonly { id: Id; title: string; hint?: string }[];
  value: Id | null;
  error: string;
  onChoose: (id: Id) => void;
}

/** One of a few; a press saves it. */
export function ChoiceForm<Id extends string>(props: ChoiceFormProps<Id>) {
  const { label, hint, options, value, error, onChoose } = props;
  return (
    <>
      {hint && <FormHint>{hint}</FormHint>}
      <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.options}>
        {options.map(option => (
          <Option
            key={option.id}
            title={option.title}
            hint={option.hint}
            on={option.id === value}
            onPress={() => onChoose(option.id)}
          />
        ))}
      </View>
      <ErrorText>{error}</ErrorText>
    </>
  );
}

const styles = StyleSheet.create({ options: { gap: 8 } });
