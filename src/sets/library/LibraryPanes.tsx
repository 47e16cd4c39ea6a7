import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTheme } from '@/foundation/theme/useTheme';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { FoldNav } from '@/navigation/FoldNav';
import { KnownSets } from '@/sets/KnownSets';

interface LibraryPanesProps {
  header: ReactNode;
  list: ReactNode;
  preview: ReactNode;
  /** The section that led here. */
  section: 'plan' | 'workout';
  /** Stands over both panes. */
  children: ReactNode;
}

/** The list and what is chosen of it, side by side, with the app's sections around them. */
export function LibraryPanes({ header, list, preview, section, children }: LibraryPanesProps) {
  const { colors, lines } = useTheme();
  const { mode } = useFoldLayout();
  const { top, right } = useSafeAreaInsets();
  const isTurned = mode === 'foldLandscape';
  return (
    <View style={[styles.fill, isTurned && styles.beside, { backgroundColor: colors.background }]}>
      {isTurned && <FoldNav current={section} placement="rail" />}
      <View style={[styles.fill, { paddingTop: top, paddingRight: isTurned ? right : 0 }]}>
        {header}
        <View style={[styles.fill, styles.beside]}>
          <KnownSets>
            <View style={styles.list}>{list}</View>
            <View
              style={[
                styles.preview,
                { borderLeftColor: colors.border, borderLeftWidth: lines.hairline },
              ]}
            >
              {preview}
            </View>
          </KnownSets>
        </View>
        {children}
      </View>
      {!isTurned && <FoldNav current={section} />}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  beside: { flexDirection: 'row' },
  list: { flex: 1, maxWidth: 460 },
  preview: { flex: 1.15 },
});
