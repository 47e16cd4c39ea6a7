import { StyleSheet, View } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';

interface AddHeadProps {
  diaryName?: string;
  onCancel: () => void;
}

export function AddHead({ diaryName, onCancel }: AddHeadProps) {
  const { colors, ink } = useTheme();
  return (
    <View style={styles.head}>
      <View style={[styles.grabber, { backgroundColor: colors.border }]} />
      <View style={styles.row}>
        <Text accessibilityRole="header" style={[styles.title, ink.text]}>
          Новый замер InBody
        </Text>
        <Button label="Отмена" kind="quiet" size="small" onPress={onCancel} />
      </View>
      {diaryName !== undefined && <Text style={[styles.name, ink.muted]}>{diaryName}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingHorizontal: spacing.page, paddingTop: 10, paddingBottom: 8 },
  grabber: { width: 36, height: 4, borderRadius: 2, alignSelf: 'center' },
  row: { ...inRow, minHeight: 44, marginTop: 6, justifyContent: 'space-between', gap: 12 },
  title: { flexShrink: 1, ...face('heavy', 20) },
  name: face('semibold', 14),
});
