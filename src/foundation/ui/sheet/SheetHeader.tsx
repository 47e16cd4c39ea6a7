import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';

interface SheetHeaderProps {
  title?: string;
  subtitle?: string;
  action?: ReactNode;
  onClose: () => void;
}

/** The part of a sheet that can be pulled down. */
export function SheetHeader({ title, subtitle, action, onClose }: SheetHeaderProps) {
  const { colors, ink } = useTheme();
  return (
    <View style={styles.header}>
      <View style={[styles.grabber, { backgroundColor: colors.border }]} />
      {title !== undefined && (
        <View style={styles.row}>
          <View style={styles.titles}>
            <Text
              accessibilityRole={subtitle ? 'header' : undefined}
              style={[styles.title, ink.text]}
            >
              {typo(title)}
            </Text>
            {subtitle ? <Text style={[styles.subtitle, ink.muted]}>{subtitle}</Text> : null}
          </View>
          {action}
          <IconButton label="Закрыть" icon={CloseIcon} color={colors.faint} onPress={onClose} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingTop: 10, paddingBottom: 8 },
  grabber: { width: 36, height: 4, borderRadius: 2, alignSelf: 'center' },
  row: { ...inRow, minHeight: 44, marginTop: 6, paddingLeft: 20, paddingRight: 9, gap: 8 },
  titles: { flex: 1, gap: 2, paddingVertical: 4 },
  title: face('heavy', 18),
  subtitle: face('semibold', 13),
});
