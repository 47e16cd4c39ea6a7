import { StyleSheet, View } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { weekOptions } from '@/training-data/goals/questionnaire';

export function GoalTiles({ goal, onPick }: { goal: number; onPick: (goal: number) => void }) {
  const { ink } = useTheme();
  const look = useOnboardingStyles();
  const large = useLargeText();
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel="Тренировок в неделю"
      style={[styles.tiles, large && styles.wrapped]}
    >
      {weekOptions.map(({ n, label, hint }) => (
        <Pressable
          key={n}
          accessibilityRole="radio"
          accessibilityLabel={`${label} в\u00A0неделю, ${hint}`}
          aria-checked={n === goal}
          pressedLook="filled"
          onPress={() => onPick(n)}
          style={[look.tile, styles.tile, large && styles.half, n === goal && look.tileOn]}
        >
          <Text style={[styles.number, tabular, ink.text]}>{label}</Text>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.6}
            maxFontSizeMultiplier={large ? undefined : FOUR_ABREAST}
            style={[styles.hint, ink.muted]}
          >
            {hint}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * Up to this text size, four tiles beside one another have room for the longest word on a small
 * phone.
 */
const FOUR_ABREAST = 1.15;

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 8 },
  wrapped: { flexWrap: 'wrap' },
  half: { flexBasis: '40%' },
  tile: { minHeight: 76, paddingHorizontal: 2, justifyContent: 'center' },
  number: face('heavy', 24),
  hint: { maxWidth: '100%', ...face('regular', 13), textAlign: 'center' },
});
