import { StyleSheet, View } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { IconButton } from '@/foundation/ui/IconButton';
import { PlusIcon } from '@/foundation/ui/icons/Glyphs';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';

interface PickerHeaderProps {
  onCancel: () => void;
  /** Absent where the diary may not be changed. */
  onCreate?: () => void;
}

const TITLE = 'Упражнения';

export function PhoneHeader({ onCancel, onCreate }: PickerHeaderProps) {
  const { colors, ink } = useTheme();
  return (
    <View style={styles.header}>
      <Button
        kind="quiet"
        size="small"
        label="Отмена"
        lines={1}
        ink={colors.muted}
        onPress={onCancel}
        style={[styles.side, styles.left]}
      />
      <Text
        accessibilityRole="header"
        numberOfLines={1}
        maxFontSizeMultiplier={1.4}
        style={[styles.title, styles.centred, ink.text]}
      >
        {TITLE}
      </Text>
      <View style={[styles.side, styles.right]}>
        {onCreate && (
          <IconButton
            edge="right"
            label="Создать своё упражнение"
            icon={PlusIcon}
            onPress={onCreate}
          />
        )}
      </View>
    </View>
  );
}

interface WideHeaderProps extends PickerHeaderProps {
  workoutTitle?: string | null;
}

export function WideHeader({ onCancel, onCreate, workoutTitle }: WideHeaderProps) {
  const { ink } = useTheme();
  return (
    <View style={[styles.header, styles.wide]}>
      <IconButton edge="left" label="Закрыть" icon={CloseIcon} onPress={onCancel} />
      <View style={styles.titles}>
        <Text accessibilityRole="header" style={[styles.title, ink.text]}>
          {TITLE}
        </Text>
        {workoutTitle ? (
          <Text numberOfLines={1} style={[styles.subtitle, ink.muted]}>
            {`в\u00A0тренировку «${workoutTitle}»`}
          </Text>
        ) : null}
      </View>
      {onCreate && (
        <Button kind="outlined" size="small" label="Своё упражнение" onPress={onCreate} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { ...inRow, minHeight: 44, paddingHorizontal: 16 },
  // Both sides grow alike, so that the title stays centred beside large words too.
  side: { flexGrow: 1, flexBasis: 72, minHeight: 44, justifyContent: 'center' },
  left: { justifyContent: 'flex-start' },
  right: { alignItems: 'flex-end' },
  title: face('heavy', 18),
  centred: { flexShrink: 1, paddingHorizontal: 8 },
  wide: { minHeight: 64, paddingHorizontal: 20, gap: 12 },
  titles: { flex: 1 },
  subtitle: face('regular', 13),
});
