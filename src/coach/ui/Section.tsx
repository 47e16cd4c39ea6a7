import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Overline } from '@/foundation/ui/Overline';

export function Section({ label, children }: { label: string; children?: ReactNode }) {
  const { ink } = useTheme();
  return (
    <View style={styles.section}>
      <Overline numberOfLines={undefined} style={[styles.caption, ink.faint]}>
        {label}
      </Overline>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 8 },
  caption: face('heavy', 12),
});
