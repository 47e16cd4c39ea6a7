import { inactiveColor } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { focusableButtonProps } from '@/platform/accessibility';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

interface MeasurementStepProps {
  /** The measurement to go to; none at the end of the list. */
  to: Measurement | null | undefined;
  back?: boolean;
}

/** The arrow to the measurement before or after the shown one. */
export function MeasurementArrow({ to, back = false }: MeasurementStepProps) {
  const theme = useTheme();
  const selectMeasurement = useVandelorix(session => session.selectMeasurement);
  return (
    <IconButton
      label={back ? 'Предыдущий замер' : 'Следующий замер'}
      icon={back ? Back : Forward}
      color={to ? theme.colors.text : inactiveColor(theme)}
      {...focusableButtonProps(Boolean(to), () => to && void selectMeasurement(to.id))}
    />
  );
}

const Back = ({ color }: { color: string }) => <Chevron left size={22} color={color} />;
const Forward = ({ color }: { color: string }) => <Chevron size={22} color={color} />;
