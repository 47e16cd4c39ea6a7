import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { TopBar } from '@/foundation/ui/TopBar';
import { useGoBack } from '@/foundation/useGoBack';
import { useAutoLoadSession } from '@/session/useVandelorix';

interface MoreSubpageProps {
  title?: string;
  children: ReactNode;
  /** Shared links are opened from elsewhere. */
  from?: 'more' | 'home';
}

/** A page that the section "Ещё" opens. */
export function MoreSubpage({ title, children, from = 'more' }: MoreSubpageProps) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  useAutoLoadSession();
  const isFromMore = from === 'more';
  const goBack = useGoBack(isFromMore ? '/more' : '/workout');
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      <TopBar title={title} back={isFromMore ? 'Ещё' : undefined} onBack={goBack} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.content,
          !isFromMore && styles.airy,
          { paddingBottom: 24 + bottom },
        ]}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingHorizontal: spacing.page, gap: 8 },
  airy: { paddingTop: 4, gap: 12 },
});
