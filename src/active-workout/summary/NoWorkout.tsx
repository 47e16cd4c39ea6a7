import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { resetTo } from '@/session/resetTo';

export function NoWorkout({ text }: { text: string }) {
  const router = useRouter();
  const { colors } = useTheme();
  const words = useWorkoutStyles();
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      <Text style={[words.h2, styles.text]}>{text}</Text>
      <PrimaryPill label="К тренировкам" onPress={() => resetTo(router, '/workout')} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 24, gap: 20, alignItems: 'center', justifyContent: 'center' },
  text: { lineHeight: 27, textAlign: 'center' },
});
