import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useGoBack } from '@/foundation/useGoBack';
import { BackHeader } from '@/sets/SetKit';
import { OutlineButton } from '@/workout-ui/WorkoutAtoms';

export function Page({ title, children }: { title: string; children: ReactNode }) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useGoBack('/workout');
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      <BackHeader title={title} onBack={goBack} />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: 24 + bottom }]}>
        {children}
      </ScrollView>
    </View>
  );
}

export function Failure({ text, retry }: { text: string; retry?: () => void }) {
  const { colors } = useTheme();
  return (
    <View style={styles.failure}>
      <Text accessibilityRole="alert" style={[styles.text, { color: colors.danger }]}>
        {typo(text)}
      </Text>
      {retry && <OutlineButton label="Обновить" onPress={retry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingHorizontal: spacing.page, paddingTop: 4, gap: 12 },
  failure: { gap: 12 },
  text: face('semibold', 15, 22),
});
