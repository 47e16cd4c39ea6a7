import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { BackHeader } from '@/foundation/ui/BackHeader';
import { useGoBack } from '@/foundation/useGoBack';

interface MorePageProps {
  title?: string;
  children: ReactNode;
}

/** A page that the section "Ещё" opens. */
export function MorePage({ title, children }: MorePageProps) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useGoBack('/more');
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      <BackHeader backLabel="Ещё" title={title} onBack={goBack} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: 24 + bottom }]}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingHorizontal: spacing.page, gap: 8 },
});
