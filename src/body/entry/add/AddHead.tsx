import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';

interface AddHeadProps {
  diaryName?: string;
  onCancel: () => void;
}

export function AddHead({ diaryName, onCancel }: AddHeadProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.head}>
      <View style={[styles.grabber, { backgroundColor: colors.border }]} />
      <View style={styles.row}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          Новый замер InBody
        </Text>
        <Button label="Отмена" kind="quiet" size="small" onPress={onCancel} />
      </View>
      {diaryName !== undefined && (
        <Text style={[styles.name, { color: colors.muted }]}>{diaryName}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingHorizontal: spacing.page, paddingTop: 10, paddingBottom: 8 },
  grabber: { width: 36, height: 4, borderRadius: 2, alignSelf: 'center' },
  row: {
    minHeight: 44,
    marginTop: 6,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  title: { flexShrink: 1, ...face('heavy', 20) },
  name: face('semibold', 14),
});
