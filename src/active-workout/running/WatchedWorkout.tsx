import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** The athlete has taken the workout back. */
export function WatchedWorkout() {
  const router = useRouter();
  const { colors } = useTheme();
  return (
    <View style={styles.screen}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        Спортсмен продолжил у себя
      </Text>
      <Pressable
        accessibilityRole="button"
        onPress={() => (router.canGoBack() ? router.back() : router.replace('/workout'))}
        style={({ pressed }) => [styles.back, pressed && styles.pressed]}
      >
        <Text style={[styles.label, { color: colors.now }]}>К дневнику</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 24, gap: 8, alignItems: 'center', justifyContent: 'center' },
  title: { fontFamily: fonts.heavy, fontSize: 20, lineHeight: 27, textAlign: 'center' },
  back: { minHeight: 48, paddingHorizontal: 20, justifyContent: 'center' },
  label: { fontFamily: fonts.bold, fontSize: 16, lineHeight: 22 },
  pressed: { opacity: 0.6 },
});
