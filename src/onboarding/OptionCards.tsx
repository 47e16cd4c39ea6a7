import { View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { useIsInSheet } from '@/foundation/ui/sheet/useIsInSheet';
import { Text } from '@/foundation/ui/Text';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';

interface Option<Id> {
  id: Id;
  title: string;
  hint?: string;
}

interface OptionCardsProps<Id> {
  /** What the screen reader calls them. */
  label: string;
  options: readonly Option<Id>[];
  selected: Id | null | undefined;
  onSelect: (id: Id) => void;
}

/** The answers of a question that takes a single one. */
export function OptionCards<Id extends string>({
  label,
  options,
  selected,
  onSelect,
}: OptionCardsProps<Id>) {
  const styles = useOnboardingStyles();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.options}>
      {options.map(({ id, title, hint }) => (
        <OptionCard
          key={id}
          title={title}
          hint={hint}
          selected={id === selected}
          onPress={() => onSelect(id)}
        />
      ))}
    </View>
  );
}

interface OptionCardProps extends Omit<Option<string>, 'id'> {
  selected: boolean;
  onPress: () => void;
}

/**
 * The largest text size at which the longest title doesn't break within a word on a small phone.
 */
const WHOLE_WORDS = 1.5;

export function OptionCard({ title, hint, selected, onPress }: OptionCardProps) {
  const styles = useOnboardingStyles();
  // On the ground of a sheet the panel's colour could not be seen.
  const inSheet = useIsInSheet() && styles.optionInSheet;
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={selected}
      pressedLook="filled"
      onPress={onPress}
      style={[styles.option, inSheet, selected && styles.optionOn]}
    >
      <View style={[styles.flex, { gap: 2 }]}>
        <Text maxFontSizeMultiplier={WHOLE_WORDS} style={styles.optionTitle}>
          {typo(title)}
        </Text>
        {hint && (
          <Text maxFontSizeMultiplier={WHOLE_WORDS} style={styles.optionHint}>
            {typo(hint)}
          </Text>
        )}
      </View>
      <ChoiceMark on={selected} />
    </Pressable>
  );
}
