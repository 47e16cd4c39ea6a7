import { StyleSheet } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { spaced } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';

interface LargePrimaryProps {
  label: string;
  detail?: string | null;
  onPress: () => void;
  disabled: boolean;
}

export function LargePrimary({ label, detail, disabled, onPress }: LargePrimaryProps) {
  const { colors, radius } = useTheme();
  return (
    <Button
      label={label}
      spoken={detail ? `${label}, ${spaced(detail)}` : label}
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

const styles = StyleSheet.create({
  button: {
    minHeight: 72,
    paddingHorizontal: 16,
    paddingVertical: 10,
    flexDirection: 'column',
    gap: 0,
  },
  words: { textAlign: 'center' },
});
