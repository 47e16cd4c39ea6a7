import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceCard } from '@/foundation/ui/ChoiceCard';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';

interface OptionProps {
  title: string;
  hint?: string;
  on: boolean;
  /** Several of the choices can be on. */
  multiple?: boolean;
  onPress: () => void;
}

export function Option({ title, hint, on, multiple = false, onPress }: OptionProps) {
  const { colors, ink } = useTheme();
  return (
    <ChoiceCard on={on} role={multiple ? 'checkbox' : 'radio'} onPress={onPress}>
      <View style={styles.words}>
        <Text style={[styles.title, ink.text]}>{title}</Text>
        {hint !== undefined && <Text style={[styles.hint, ink.muted]}>{hint}</Text>}
      </View>
      {multiple ? (
        <ChoiceMark on={on} form="box" size={20} ground={colors.panelSoft} />
      ) : (
        <View style={styles.mark}>{on && <CheckIcon size={16} color={colors.text} />}</View>
      )}
    </ChoiceCard>
  );
}

const styles = StyleSheet.create({
  words: { flex: 1, gap: 2 },
  title: face('semibold', 15),
  hint: face('regular', 12),
  mark: { width: 16, height: 16 },
});
