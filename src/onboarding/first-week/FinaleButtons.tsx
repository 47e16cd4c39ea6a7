import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { PrimaryPill } from '@/workout-ui/WorkoutAtoms';

interface FinaleButtonsProps {
  label: string;
  onPress: () => void;
  /** The quiet way on. */
  other?: string;
  onOther?: () => void;
  error?: string;
  busy?: boolean;
}

/** What the last page of the questions ends with. */
export function FinaleButtons(props: FinaleButtonsProps) {
  const { label, onPress, other, onOther, error = '', busy = false } = props;
  const { colors } = useTheme();
  return (
    <>
      {error !== '' && (
        <Text accessibilityLiveRegion="polite" style={[styles.error, { color: colors.worse }]}>
          {error}
        </Text>
      )}
      <PrimaryPill label={label} busy={busy} onPress={onPress} />
      {other && onOther && (
        <Button kind="quiet" label={other} ink={colors.muted} disabled={busy} onPress={onOther} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ error: { ...face('semibold', 14), textAlign: 'center' } });
