import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { BackHeader } from '@/foundation/ui/BackHeader';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { OutlineButton } from '@/foundation/ui/OutlineButton';
import { useGoBack } from '@/foundation/useGoBack';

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
  return (
    <View style={styles.failure}>
      <ErrorText>{text}</ErrorText>
      {retry && <OutlineButton label="Обновить" onPress={retry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingHorizontal: spacing.page, paddingTop: 4, gap: 12 },
  failure: { gap: 12 },
});
