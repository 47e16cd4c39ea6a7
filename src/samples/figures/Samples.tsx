/*
 * Provides the titled, wrapping row and the captioned cell in which figures are laid out. Samples
 * accepts any children, so an element can also stand in the row without a Sample, and then it has
 * no caption.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { GroupTitle } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';

export function Samples({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View>
      <GroupTitle heading>{title}</GroupTitle>
      <View style={styles.samples}>{children}</View>
    </View>
  );
}

export function Sample({ name, children }: { name: string; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <View style={styles.sample}>
      {children}
      <Text style={[styles.name, { color: colors.faint }]}>{name}</Text>
    </View>
  );
}

/**
 * Aligning to the end keeps captions on one line when the figures above them differ in height.
 */
const styles = StyleSheet.create({
  samples: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: 16 },
  sample: { alignItems: 'center', gap: 6 },
  name: face('regular', 11),
});
