import { StyleSheet } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';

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
      <ErrorText style={styles.error}>{error}</ErrorText>
      <PrimaryPill label={label} busy={busy} onPress={onPress} />
      {other && onOther && (
        <Button kind="quiet" label={other} ink={colors.muted} disabled={busy} onPress={onOther} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ error: { textAlign: 'center' } });
