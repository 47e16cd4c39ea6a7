import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Text } from '@/foundation/ui/Text';

interface PreviewFrameProps {
  /** Whatever else is shown begins at its top. */
  shownId?: string;
  children: ReactNode;
  /** Why the last action failed, or an empty text. */
  error: string;
  /** The actions, or a text where the diary may only be looked at. */
  footer: ReactNode;
}

/** A preview that scrolls over its actions, on its own screen or in a pane. */
export function PreviewFrame({ shownId, children, error, footer }: PreviewFrameProps) {
  const { colors, ink, lines, screenOnly } = useTheme();
  const scroll = useRef<ScrollViewInstance>(null);
  useLayoutEffect(() => scroll.current?.scrollTo({ y: 0, animated: false }), [shownId]);
  return (
    <View style={styles.frame}>
      <ScrollView
        ref={scroll}
        // A phone would use up the first tap in a sheet of this page to hide the keyboard.
        keyboardShouldPersistTaps="handled"
        style={styles.frame}
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
      <View
        style={[
          styles.footer,
          { borderTopColor: colors.border, borderTopWidth: lines.hairline },
          screenOnly,
        ]}
      >
        <ErrorText>{error}</ErrorText>
        {typeof footer === 'string' ? (
          <Text style={[styles.words, ink.muted]}>{typo(footer)}</Text>
        ) : (
          footer
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  content: { padding: spacing.page, paddingTop: 4, paddingBottom: 28, gap: 16 },
  footer: { paddingHorizontal: spacing.page, paddingVertical: 12, gap: 8 },
  words: face('regular', 14, 20),
});
