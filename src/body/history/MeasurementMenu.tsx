import { useWindowDimensions } from 'react-native';

import { EyeIcon, TrashIcon } from '@/body/history/menuIcons';
import { dateLong } from '@/foundation/language/days';
import { useTheme } from '@/foundation/theme/useTheme';
import { menuPlace, type RowFrame } from '@/foundation/ui/sheet/menuPlace';
import { RowMenu, RowMenuItem } from '@/foundation/ui/sheet/RowMenu';
import type { Measurement } from '@/records/accountRecords';

interface MeasurementMenuProps {
  frame: RowFrame | null;
  measurement: Measurement | null;
  onClose: () => void;
  onShow: () => void;
  onDelete: () => void;
}

export function MeasurementMenu({
  frame,
  measurement,
  onClose,
  onShow,
  onDelete,
}: MeasurementMenuProps) {
  const { colors } = useTheme();
  const { text, danger } = colors;
  const { height } = useWindowDimensions();
  return (
    <RowMenu
      isOpen={frame !== null && measurement !== null}
      label={measurement ? `Замер ${dateLong(measurement.measured_on)}` : ''}
      place={frame && { minWidth: 220, ...menuPlace(frame, height) }}
      onClose={onClose}
    >
      <RowMenuItem
        icon={<EyeIcon color={text} />}
        label="Показать замер"
        color={text}
        onPress={onShow}
      />
      <RowMenuItem
        icon={<TrashIcon color={danger} />}
        label="Удалить замер"
        color={danger}
        onPress={onDelete}
      />
    </RowMenu>
  );
}
