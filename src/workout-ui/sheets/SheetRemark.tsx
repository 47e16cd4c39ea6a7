import { StyleSheet, View } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { MenuGlyph, type MenuIcon } from '@/workout-ui/sheets/MenuGlyph';

const LINE = 20;

/** A remark in a sheet. */
export function SheetRemark({ children, icon }: { children: string; icon?: MenuIcon }) {
  const { colors, ink, radius } = useTheme();
  const besideFirstLine = { marginTop: (LINE * useTextScale() - LINE) / 2 };
  return (
    <View style={[styles.panel, { backgroundColor: colors.panelSoft, borderRadius: radius.md }]}>
      {icon && (
        <View style={besideFirstLine}>
          <MenuGlyph icon={icon} color={colors.done} />
        </View>
      )}
      <Text style={[styles.text, ink.muted]}>{children}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { paddingHorizontal: 14, paddingVertical: 11, flexDirection: 'row', gap: 10 },
  text: { flex: 1, fontFamily: fonts.regular, fontSize: 14, lineHeight: LINE },
});
