import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { KeyboardAwareScrollView } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useStore } from '@/foundation/store/useStore';
import { face, inRow } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { IconButton } from '@/foundation/ui/IconButton';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';

interface EditorPageProps {
  title: string;
  onClose: () => void;
  /** At the right end of the top bar. */
  save?: ReactNode;
  /** Stays above the scrolled content. */
  above?: ReactNode;
  children: ReactNode;
}

/** The frame of the editor, also while there is nothing to edit yet. */
export function EditorFrame({ title, onClose, save, above, children }: EditorPageProps) {
  const { colors, ink } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const crowded = useIsCrowded();
  const heading = (
    <Text
      accessibilityRole="header"
      numberOfLines={crowded ? undefined : 1}
      style={[styles.title, ink.text]}
    >
      {title}
    </Text>
  );
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      <View style={styles.bar}>
        <IconButton label="Закрыть" icon={CloseIcon} edge="left" onPress={onClose} />
        <View style={styles.middle}>{!crowded && heading}</View>
        {save}
      </View>
      {crowded && <View style={styles.below}>{heading}</View>}
      {above}
      <KeyboardAwareScrollView
        bottomOffset={24}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 32 }]}
      >
        {children}
      </KeyboardAwareScrollView>
    </View>
  );
}

interface SaveButtonProps {
  /** True when saving is the main action of the screen. */
  main: boolean;
  disabled?: boolean;
  onPress: () => void;
}

export const SaveButton = ({ main, disabled, onPress }: SaveButtonProps) => (
  <Button
    label="Сохранить"
    size="small"
    lines={1}
    kind={main ? 'main' : 'outlined'}
    disabled={disabled}
    onPress={onPress}
  />
);

/** What went wrong last. */
export function EditorError({ editor }: { editor: PlanEditor }) {
  const error = useStore(editor.store, state => state.error);
  return <ErrorText style={styles.error}>{error}</ErrorText>;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { ...inRow, minHeight: 56, paddingVertical: 4, paddingHorizontal: spacing.page, gap: 8 },
  middle: { flex: 1, minWidth: 0 },
  below: { paddingHorizontal: spacing.page, paddingBottom: 8 },
  title: face('heavy', 18),
  error: { paddingHorizontal: spacing.page, paddingBottom: 8 },
  content: { paddingHorizontal: spacing.page, paddingTop: 4, gap: 12 },
});
