import { useTheme } from '@/foundation/theme/useTheme';
import { Button, type ButtonProps } from '@/foundation/ui/Button';

type MainButtonProps = Pick<ButtonProps, 'label' | 'onPress' | 'busy' | 'disabled'>;

/** The main action of a page or a sheet, over its whole width. */
export function MainButton(props: MainButtonProps) {
  const { colors } = useTheme();
  return (
    <Button
      {...props}
      size="large"
      lines={1}
      fill={colors.primaryButton}
      ink={colors.onPrimaryButton}
      style={FULL}
    />
  );
}

const FULL = { width: '100%' } as const;
