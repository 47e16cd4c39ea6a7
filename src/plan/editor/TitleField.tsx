import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useStore } from '@/foundation/store/useStore';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { TextInput } from '@/foundation/ui/TextInput';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';
import { MAX_TEMPLATE_NAME } from '@/sets/templateNames';

interface TitleFieldProps {
  editor: PlanEditor;
  locked: boolean;
  /** Above the field. */
  caption?: string;
  spoken: string;
  placeholder: string;
}

export function TitleField({ editor, locked, caption, spoken, placeholder }: TitleFieldProps) {
  const { colors, lines, radius } = useTheme();
  const title = useStore(editor.store, ({ plan }) => plan.title);
  if (locked) {
    return (
      <Text
        accessibilityRole="header"
        numberOfLines={2}
        style={[styles.title, { color: colors.text }]}
      >
        {typo(title) || 'Тренировка'}
      </Text>
    );
  }
  return (
    <View style={styles.place}>
      {caption && (
        <Text aria-hidden style={[styles.caption, { color: colors.muted }]}>
          {caption}
        </Text>
      )}
      <TextInput
        accessibilityLabel={spoken}
        placeholder={placeholder}
        maxLength={MAX_TEMPLATE_NAME}
        returnKeyType="done"
        value={title}
        onChangeText={editor.actions.setTitle}
        style={[
          styles.field,
          {
            color: colors.text,
            backgroundColor: colors.panel,
            borderColor: colors.border,
            borderWidth: lines.field,
            borderRadius: radius.md,
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  title: face('heavy', 20),
  place: { gap: 6 },
  caption: face('semibold', 13),
  field: { minHeight: 52, paddingHorizontal: 14, ...face('semibold', 16) },
});
