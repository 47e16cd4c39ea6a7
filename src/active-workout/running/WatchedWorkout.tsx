import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useGoBack } from '@/foundation/useGoBack';

/** The athlete has taken the workout back. */
export function WatchedWorkout() {
  const back = useGoBack('/workout');
  const { colors } = useTheme();
  return (
    <View style={styles.screen}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        Спортсмен продолжил у себя
      </Text>
      <Button kind="quiet" label="К дневнику" ink={colors.now} onPress={back} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 24, gap: 8, alignItems: 'center', justifyContent: 'center' },
  title: { ...face('heavy', 20), textAlign: 'center' },
});
