import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/foundation/ui/Pressable';

interface IconButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /** The icon. */
  children: ReactNode;
}

/** One of several small buttons in a row; its touch area reaches beyond it. */
export function IconButton({ label, onPress, disabled = false, children }: IconButtonProps) {
  return (
    <Pressable
      accessibilityLabel={label}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={[styles.button, disabled && styles.disabled]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.25 },
});
