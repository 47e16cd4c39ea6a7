import { StyleSheet } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Chevron } from '@/foundation/ui/icons/Chevron';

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
          <LargeText size={22} numberOfLines={2} style={styles.words}>
            {label}
          </LargeText>
          <Chevron size={22} color={ink} />
        </>
      )}
    </Button>
  );
}

const styles = StyleSheet.create({
  next: { minHeight: 60, borderWidth: 2 },
  words: { flexShrink: 1 },
});
