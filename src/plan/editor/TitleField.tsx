import { StyleSheet } from 'react-native';

import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { typo } from '@/foundation/language/russian';
import { useStore } from '@/foundation/store/useStore';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';

interface TitleFieldProps {
  editor: PlanEditor;
  locked: boolean;
  /** Above the field. */
  caption?: string;
  spoken: string;
  placeholder: string;
}

export function TitleField({ editor, locked, caption, spoken, placeholder }: TitleFieldProps) {
  const { ink } = useTheme();
  const title = useStore(editor.store, ({ plan }) => plan.title);
  // A field shows only one line: large words stand above it.
  const crowded = useIsCrowded();
  if (locked) {
    return (
      <Text accessibilityRole="header" numberOfLines={2} style={[styles.title, ink.text]}>
        {typo(title) || 'Тренировка'}
      </Text>
    );
  }
  return (
    <TextField
      caption={crowded ? [caption, placeholder].filter(Boolean).join('. ') : caption}
      accessibilityLabel={spoken}
      placeholder={crowded ? undefined : placeholder}
      maxLength={MAX_LENGTH.title}
      returnKeyType="done"
      value={title}
      onChangeText={editor.actions.setTitle}
      style={styles.field}
    />
  );
}

const styles = StyleSheet.create({
  title: face('heavy', 20),
  // On a small phone the example just fits.
  field: { paddingHorizontal: 12 },
});
