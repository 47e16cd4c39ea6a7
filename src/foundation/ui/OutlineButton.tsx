import { useTheme } from '@/foundation/theme/useTheme';
import { Button, type ButtonProps } from '@/foundation/ui/Button';

interface OutlineButtonProps extends Pick<ButtonProps, 'label' | 'href' | 'onPress'> {
  tone?: 'danger';
}

export function OutlineButton({ tone, ...press }: OutlineButtonProps) {
  const { colors } = useTheme();
  return (
    <Button
      {...press}
      kind="outlined"
      danger={tone === 'danger'}
      style={{ borderColor: colors.border }}
    />
  );
}
