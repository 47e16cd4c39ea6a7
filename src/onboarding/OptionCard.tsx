import { View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';

interface OptionCardProps {
  title: string;
  hint?: string;
  selected: boolean;
  onPress: () => void;
}

/** One answer of a question that takes a single one. */
export function OptionCard({ title, hint, selected, onPress }: OptionCardProps) {
  const { colors } = useTheme();
  const styles = useOnboardingStyles();
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={selected}
      onPress={onPress}
      style={[styles.option, selected && styles.optionOn]}
    >
      <View style={[styles.flex, { gap: 2 }]}>
        <Text style={styles.optionTitle}>{title}</Text>
        {hint && <Text style={styles.optionHint}>{hint}</Text>}
      </View>
      <View style={[styles.radio, selected && styles.radioOn]}>
        {selected && <CheckIcon size={14} color={colors.background} />}
      </View>
    </Pressable>
  );
}
