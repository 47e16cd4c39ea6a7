import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';

interface ChoiceCardProps {
  on: boolean;
  role?: 'radio' | 'checkbox';
  /** What a screen reader says instead of the texts in it. */
  label?: string;
  hint?: string;
  minHeight?: number;
  onPress: () => void;
  children: ReactNode;
}

/** The frame of one choice in a list. */
export function ChoiceCard({
  on,
  role = 'radio',
  label,
  hint,
  minHeight = 52,
  onPress,
  children,
}: ChoiceCardProps) {
  const { colors, radius } = useTheme();
  return (
    <Pressable
      accessibilityRole={role}
      accessibilityLabel={label}
      accessibilityHint={hint}
      aria-checked={on}
      onPress={onPress}
      pressedLook="row"
      style={[
        styles.card,
        {
          minHeight,
          backgroundColor: colors.panelSoft,
          borderRadius: radius.md,
          // Unseen when off, so that a choice moves nothing.
          borderColor: on ? colors.text : 'transparent',
        },
      ]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { ...inRow, paddingHorizontal: 14, paddingVertical: 9, borderWidth: 1.5, gap: 12 },
});
