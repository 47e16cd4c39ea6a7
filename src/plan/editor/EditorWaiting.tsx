import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useGoBack } from '@/foundation/useGoBack';
import { EditorPage } from '@/plan/editor/EditorPage';

interface EditorWaitingProps {
  title: string;
  /** Why there is nothing to edit. */
  text: string;
  children?: ReactNode;
}

export function EditorWaiting({ title, text, children }: EditorWaitingProps) {
  const { muted } = useWorkoutStyles();
  return (
    <EditorPage title={title} onClose={useGoBack('/plan')}>
      <View style={styles.place}>
        <Text accessibilityLiveRegion="polite" style={[muted, styles.text]}>
          {text}
        </Text>
        {children}
      </View>
    </EditorPage>
  );
}

const styles = StyleSheet.create({
  place: { paddingTop: 96, gap: 16 },
  text: { textAlign: 'center', lineHeight: 20 },
});
