import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { plainSpaces } from '@/foundation/language/russian';
import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';

interface LargePrimaryProps extends Pick<ComponentProps<typeof Button>, 'ref'> {
  label: string;
  detail?: string | null;
  onPress: () => void;
  disabled: boolean;
}

export const largeButtonSpoken = (label: string, detail?: string | null) =>
  detail ? `${label}, ${plainSpaces(detail)}` : label;

export function LargePrimary({ ref, label, detail, disabled, onPress }: LargePrimaryProps) {
  const { colors, radius } = useTheme();
  return (
    <Button
      ref={ref}
      label={label}
      spoken={largeButtonSpoken(label, detail)}
      disabled={disabled}
      ink={disabled ? colors.muted : undefined}
      onPress={onPress}
      style={[styles.button, { borderRadius: radius.xl }]}
    >
      {ink => (
        <>
          <LargeText size={28} color={ink} style={styles.words}>
            {label}
          </LargeText>
          {detail ? (
            <LargeText size={24} color={ink} style={styles.words}>
              {detail}
            </LargeText>
          ) : null}
        </>
      )}
    </Button>
  );
}

interface LargeNextProps {
  label: string;
  accessibilityLabel: string;
  onPress: () => void;
}

export function LargeNext({ label, accessibilityLabel, onPress }: LargeNextProps) {
  const { radius } = useTheme();
  return (
    <Button
      kind="outlined"
      label={label}
      spoken={accessibilityLabel}
      onPress={onPress}
      style={[styles.next, { borderRadius: radius.xl }]}
    >
      {ink => (
        <>
          <LargeText size={22} numberOfLines={2} style={styles.nextWords}>
            {label}
          </LargeText>
          <Chevron size={22} color={ink} />
        </>
      )}
    </Button>
  );
}

interface LargeFooterProps {
  onAdd: () => void;
  onCancel: () => void;
}

/** Ends the list of exercises. */
export function LargeFooter({ onAdd, onCancel }: LargeFooterProps) {
  const { colors } = useTheme();
  return (
    <>
      <Pressable onPress={onAdd} style={styles.plain}>
        <LargeText size={24} style={styles.words}>
          + Добавить упражнение
        </LargeText>
      </Pressable>
      <Pressable
        onPress={onCancel}
        style={[styles.plain, styles.outlined, { borderColor: colors.border }]}
      >
        <LargeText size={22} color={colors.worse} style={styles.words}>
          Отменить тренировку
        </LargeText>
      </Pressable>
    </>
  );
}

const styles = StyleSheet.create({
  plain: { ...centred, minHeight: 56, paddingHorizontal: 16 },
  outlined: { borderWidth: 1, borderRadius: 28 },
  button: {
    minHeight: 72,
    paddingHorizontal: 16,
    paddingVertical: 10,
    flexDirection: 'column',
    gap: 0,
  },
  words: { textAlign: 'center' },
  next: { minHeight: 60, borderWidth: 2 },
  nextWords: { flexShrink: 1 },
});
