import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { LICENSE_CREDITS } from '@/more/licenses';

export function LicensesSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { colors, radius } = useTheme();
  return (
    <Sheet visible={visible} title="Лицензии" onClose={onClose}>
      <Text style={[styles.lead, { color: colors.muted }]}>
        {typo('Сторонний код и рисунки в приложении и их лицензии.')}
      </Text>
      {LICENSE_CREDITS.map(({ name, use, license, copyright, text }) => (
        <View
          key={name}
          style={[styles.card, { backgroundColor: colors.panelSoft, borderRadius: radius.md }]}
        >
          <Text style={[styles.name, { color: colors.text }]}>{name}</Text>
          <Text style={[styles.line, { color: colors.muted }]}>{`${use} · ${license}`}</Text>
          <Text style={[styles.line, { color: colors.muted }]}>{copyright}</Text>
          <Text style={[styles.text, { color: colors.faint }]}>{text}</Text>
        </View>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  lead: { paddingBottom: 4, ...face('regular', 15) },
  card: { padding: 14, gap: 4 },
  name: face('heavy', 16),
  line: face('regular', 13),
  text: { paddingTop: 8, ...face('regular', 11) },
});
