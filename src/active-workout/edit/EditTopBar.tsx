import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { ChevronLeft } from '@/sets/SetIcons';

interface EditTopBarProps {
  editor: WorkoutEditor;
  /** The head, unless it stands in the page. */
  children: ReactNode;
}

export function EditTopBar({ editor, children }: EditTopBarProps) {
  const { colors } = useTheme();
  const { canEdit, canSave } = editor;
  return (
    <View style={styles.bar}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Назад"
        onPress={editor.back}
        style={({ pressed }) => [styles.back, pressed && styles.pressed]}
      >
        <ChevronLeft color={colors.text} />
      </Pressable>
      <View style={styles.head}>{children}</View>
      {canEdit && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Сохранить"
          aria-disabled={!canSave}
          disabled={!canSave}
          onPress={editor.save}
          style={({ pressed }) => [
            styles.save,
            { backgroundColor: canSave ? colors.primaryButton : colors.panelSoft },
            pressed && styles.pressed,
          ]}
        >
          <Text
            maxFontSizeMultiplier={1.5}
            style={[styles.saveText, { color: canSave ? colors.onPrimaryButton : colors.faint }]}
          >
            Сохранить
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  back: { width: 44, height: 44, marginLeft: -12, alignItems: 'center', justifyContent: 'center' },
  head: { flex: 1, minWidth: 0 },
  save: { minHeight: 44, paddingHorizontal: 16, borderRadius: 999, justifyContent: 'center' },
  saveText: { fontFamily: fonts.heavy, fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.6 },
});
