import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { PullToRefresh } from '@/foundation/ui/PullToRefresh';
import { usePullRefresh } from '@/foundation/usePullRefresh';

interface PageProps {
  /** True for the open page, the only one that a screen reader finds. */
  active: boolean;
  /** Free at both sides. */
  pad: number;
  onRefresh: () => unknown;
  children: ReactNode;
}

/** One section of the progress. */
export function Page({ active, pad, onRefresh, children }: PageProps) {
  const { colors } = useTheme();
  const refresh = usePullRefresh(onRefresh);
  return (
    <View
      aria-hidden={!active}
      importantForAccessibility={active ? 'auto' : 'no-hide-descendants'}
      style={styles.page}
    >
      <ScrollView
        refreshControl={
          <PullToRefresh {...refresh} colors={[colors.muted]} tintColor={colors.muted} />
        }
        contentContainerStyle={[styles.content, { paddingHorizontal: pad }]}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingTop: 14, paddingBottom: 40, gap: 10 },
});
