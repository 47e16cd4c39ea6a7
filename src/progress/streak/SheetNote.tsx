import { StyleSheet } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** A sentence above or below the choices of a sheet. */
export function SheetNote({ children, danger = false }: { children: string; danger?: boolean }) {
  const { colors } = useTheme();
  return (
    <Text
      accessibilityLiveRegion={danger ? 'polite' : undefined}
      style={[styles.note, { color: danger ? colors.danger : colors.muted }]}
    >
      {typo(children)}
    </Text>
  );
}

const styles = StyleSheet.create({ note: face('regular', 13, 18) });
