import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { overline } from '@/foundation/ui/Overline';
import { InSheetContext, useIsInSheet } from '@/foundation/ui/sheet/useIsInSheet';
import { Text } from '@/foundation/ui/Text';

export function Group({ children }: { children: ReactNode }) {
  const { colors, contrast, lines, radius } = useTheme();
  const flush = useIsInSheet() && contrast !== 'high';
  return (
    <View
      style={[
        { backgroundColor: colors.panel, borderRadius: radius.lg },
        contrast === 'high' && { borderWidth: lines.card, borderColor: colors.border },
        // Not clipped in a sheet, where the panel can't be seen and a pressed row reaches beyond
        // it.
        !flush && styles.clipped,
      ]}
    >
      <InSheetContext value={flush}>{children}</InSheetContext>
    </View>
  );
}

interface GroupTitleProps {
  children: ReactNode;
  /** A section heading instead of a caption. */
  heading?: boolean;
}

export function GroupTitle({ children, heading = false }: GroupTitleProps) {
  const { ink } = useTheme();
  const flush = useIsInSheet();
  return heading ? (
    <Text accessibilityRole="header" style={[styles.heading, ink.text]}>
      {children}
    </Text>
  ) : (
    <Text style={[styles.caption, !flush && styles.overRows, ink.muted]}>{children}</Text>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  heading: { paddingTop: 12, paddingBottom: 4, ...face('heavy', 20) },
  caption: { paddingTop: 10, paddingBottom: 6, ...overline },
  overRows: { paddingHorizontal: 16 },
});
