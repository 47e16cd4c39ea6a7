import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { resetTo } from '@/session/resetTo';

export function WorkoutNotFound() {
  const router = useRouter();
  const text = useWorkoutStyles();
  return (
    <View style={styles.screen}>
      <Text style={[text.h2, styles.text]}>{typo('Тренировка не найдена')}</Text>
      <Button kind="quiet" label="К тренировкам" onPress={() => resetTo(router, '/workout')} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 24, gap: 12, alignItems: 'center', justifyContent: 'center' },
  text: { lineHeight: 27, textAlign: 'center' },
});
