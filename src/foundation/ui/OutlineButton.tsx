import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';

interface OutlineButtonProps {
  label: string;
  onPress: () => void;
  tone?: 'danger';
}

export function OutlineButton({ label, onPress, tone }: OutlineButtonProps) {
  const { colors } = useTheme();
  return (
    <Button
      kind="outlined"
      label={label}
      danger={tone === 'danger'}
      onPress={onPress}
      style={{ borderColor: colors.border }}
    />
  );
}
