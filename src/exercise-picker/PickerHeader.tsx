import { Pressable, StyleSheet, View } from 'react-native';

import { CrossIcon, PlusIcon } from '@/exercise-picker/PickerIcons';
import { NBSP } from '@/foundation/language/russian';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface PickerHeaderProps {
  onCancel: () => void;
  /** Absent where the diary may not be changed. */
  onCreate?: () => void;
}

const TITLE = 'Упражнения';

export function PhoneHeader({ onCancel, onCreate }: PickerHeaderProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
      <Pressable
        accessibilityRole="button"
        onPress={onCancel}
        style={({ pressed }) => [styles.side, pressed && styles.pressed]}
      >
        <Text
          numberOfLines={1}
          adjustsFontSizeToFit
          maxFontSizeMultiplier={1.4}
          style={[styles.cancel, { color: colors.muted }]}
        >
          Отмена
        </Text>
      </Pressable>
      <Text
        accessibilityRole="header"
        numberOfLines={1}
        maxFontSizeMultiplier={1.4}
        style={[styles.title, styles.centred, { color: colors.text }]}
      >
        {TITLE}
      </Text>
      {onCreate ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Создать своё упражнение"
          onPress={onCreate}
          style={({ pressed }) => [styles.side, styles.right, pressed && styles.pressed]}
        >
          <PlusIcon color={colors.text} />
        </Pressable>
      ) : (
        <View style={styles.side} />
      )}
    </View>
  );
}

interface WideHeaderProps extends PickerHeaderProps {
  workoutTitle?: string | null;
}

export function WideHeader({ onCancel, onCreate, workoutTitle }: WideHeaderProps) {
  const { colors } = useTheme();
  return (
    <View style={[styles.header, styles.wide]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Закрыть"
        onPress={onCancel}
        style={({ pressed }) => [styles.close, pressed && styles.pressed]}
      >
        <CrossIcon color={colors.text} />
      </Pressable>
      <View style={styles.titles}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {TITLE}
        </Text>
        {workoutTitle ? (
          <Text numberOfLines={1} style={[styles.subtitle, { color: colors.muted }]}>
            {`в${NBSP}тренировку «${workoutTitle}»`}
          </Text>
        ) : null}
      </View>
      {onCreate && (
        <Pressable
          accessibilityRole="button"
          onPress={onCreate}
          style={({ pressed }) => [
            styles.create,
            { borderColor: colors.controlBorder },
            pressed && styles.pressed,
          ]}
        >
          <Text style={[styles.createLabel, { color: colors.text }]}>Своё упражнение</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { minHeight: 44, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center' },
  // Both sides grow alike, so that the title stays centred beside large words too.
  side: { flexGrow: 1, flexBasis: 72, minHeight: 44, justifyContent: 'center' },
  right: { alignItems: 'flex-end' },
  cancel: { fontFamily: fonts.heavy, fontSize: 15, lineHeight: 21 },
  title: { fontFamily: fonts.heavy, fontSize: 18, lineHeight: 24 },
  centred: { flexShrink: 1, paddingHorizontal: 8 },
  wide: { minHeight: 64, paddingHorizontal: 20, gap: 12 },
  close: { width: 44, height: 44, marginLeft: -11, alignItems: 'center', justifyContent: 'center' },
  titles: { flex: 1 },
  subtitle: { fontFamily: fonts.regular, fontSize: 13, lineHeight: 18 },
  create: {
    minHeight: 44,
    paddingHorizontal: 18,
    borderWidth: 1,
    borderRadius: 999,
    justifyContent: 'center',
  },
  createLabel: { fontFamily: fonts.bold, fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.6 },
});
