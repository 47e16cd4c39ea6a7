import { useWindowDimensions } from 'react-native';

import { dateLong } from '@/foundation/language/days';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { menuPlace, type RowFrame } from '@/foundation/ui/sheet/menuPlace';
import { RowMenu, RowMenuItem } from '@/foundation/ui/sheet/RowMenu';
import type { Measurement } from '@/records/accountRecords';

const EYE =
  'M2 12 C5 7 8.5 5 12 5 S19 7 22 12 C19 17 15.5 19 12 19 S5 17 2 12 Z M15 12 a3 3 0 1 1 -6 0 a3 3 0 1 1 6 0';
const BIN = 'M4 7 H20 M9 7 V4 H15 V7 M6 7 L7 20 H17 L18 7 M10 11 V16 M14 11 V16';

export const EyeIcon = ({ color }: { color: string }) => (
  <LineIcon path={EYE} color={color} stroke={1.8} />
);

export const TrashIcon = ({ color }: { color: string }) => (
  <LineIcon path={BIN} color={color} stroke={1.8} />
);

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
