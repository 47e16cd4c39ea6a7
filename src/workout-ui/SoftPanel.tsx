import { StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/palettes';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';
import { MenuGlyph, type MenuIcon } from '@/workout-ui/MenuGlyph';

/** A remark in a sheet. */
export function SoftPanel({ children, icon }: { children: string; icon?: MenuIcon }) {
  const { colors, radius } = useTheme();
  return (
    <View style={[styles.panel, { backgroundColor: colors.panelSoft, borderRadius: radius.md }]}>
      {icon && <MenuGlyph icon={icon} color={colors.done} />}
      <Text style={[styles.text, { color: colors.muted }]}>{children}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { paddingHorizontal: 14, paddingVertical: 11, flexDirection: 'row', gap: 10 },
  text: { flex: 1, fontFamily: fonts.regular, fontSize: 14, lineHeight: 20 },
});
