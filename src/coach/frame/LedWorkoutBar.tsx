import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ledLine } from '@/engine/coachLead';
import { useLed } from '@/engine/useLed';
import { NBSP } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { radius, spacing } from '@/foundation/theme/palettes';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useIsCrowded } from '@/foundation/useIsCrowded';

const NIGHT = '#172337';
const WHITE = '#ffffff';

/** Leads a coach back to the athlete's workout from every section. */
export function LedWorkoutBar() {
  const router = useRouter();
  const led = useLed();
  const { isWide } = useFoldLayout();
  // The count of the sets must fit beside a long name.
  const isTight = useIsCrowded() && !isWide;
  const { left, right } = useSafeAreaInsets();
  if (!led) return null;
  const line = ledLine(led);
  return (
    <Pressable
      accessibilityLabel={`${line}. Вернуться`}
      accessibilityHint="Открыть тренировку спортсмена"
      pressedLook="filled"
      onPress={() => router.push(`/athlete?id=${led.profileId}&resume=1`)}
      style={[styles.bar, { paddingHorizontal: spacing.page + Math.max(left, right) }]}
    >
      {!isTight && (
        <View style={styles.play}>
          <LineIcon path="M9.5 7.5v9l7-4.5z" color={NIGHT} size={20} stroke={3} />
        </View>
      )}
      <Text numberOfLines={3} maxFontSizeMultiplier={1.3} style={styles.line}>
        {line.replace(/ (?=из \d|\d+ подходов|подходов)/g, NBSP)}
      </Text>
      <View style={styles.back}>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.backLabel}>
          Вернуться
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    ...inRow,
    minHeight: 56,
    paddingVertical: 8,
    gap: 12,
    backgroundColor: NIGHT,
  },
  play: { ...centred, width: 32, height: 32, borderRadius: 16, backgroundColor: WHITE },
  line: { flex: 1, minWidth: 0, color: WHITE, ...face('bold', 14), fontVariant: ['tabular-nums'] },
  back: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderColor: WHITE,
    borderRadius: radius.pill,
  },
  backLabel: { color: WHITE, ...face('bold', 14) },
});
