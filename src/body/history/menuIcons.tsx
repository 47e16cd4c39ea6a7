import { LineIcon } from '@/foundation/ui/icons/LineIcon';

const EYE =
  'M2 12 C5 7 8.5 5 12 5 S19 7 22 12 C19 17 15.5 19 12 19 S5 17 2 12 Z M15 12 a3 3 0 1 1 -6 0 a3 3 0 1 1 6 0';
const BIN = 'M4 7 H20 M9 7 V4 H15 V7 M6 7 L7 20 H17 L18 7 M10 11 V16 M14 11 V16';

export const EyeIcon = ({ color }: { color: string }) => (
  <LineIcon path={EYE} color={color} stroke={1.8} />
);

export const TrashIcon = ({ color }: { color: string }) => (
  <LineIcon path={BIN} color={color} stroke={1.8} />
);
