import { useWindowDimensions } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { menuPlace, type RowFrame } from '@/foundation/ui/sheet/menuPlace';
import { RowMenu, RowMenuItem } from '@/foundation/ui/sheet/RowMenu';
import type { Profile } from '@/records/accountRecords';

const ITEM_HEIGHT = 48;

const ICONS = {
  link: 'M10 14a4.5 4.5 0 0 0 6.4 0l3-3a4.5 4.5 0 0 0-6.4-6.4l-1 1M14 10a4.5 4.5 0 0 0-6.4 0l-3 3a4.5 4.5 0 0 0 6.4 6.4l1-1',
  camera:
    'M4 8h3.5L9 5.5h6L16.5 8H20a1 1 0 0 1 1 1v9a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V9a1 1 0 0 1 1-1zM12 10a3.2 3.2 0 1 0 0 6.4 3.2 3.2 0 0 0 0-6.4',
  archive: 'M3.5 5h17v4h-17zM5 9v10h14V9M10 13h4',
  leave: 'M10 4H5v16h5M14 8l4 4-4 4M9 12h9',
} as const;

interface AthleteMenuProps {
  profile: Profile | null;
  anchor: RowFrame | null;
  canLeave: boolean;
  onArchive: () => void;
  onLeave: () => void;
  onInvite?: () => void;
  onPhoto?: () => void;
  onClose: () => void;
}

/** What can be done with an athlete's diary without opening it. Its handlers close it. */
export function AthleteMenu(props: AthleteMenuProps) {
  const { profile, anchor, canLeave, onArchive, onLeave, onInvite, onPhoto, onClose } = props;
  const window = useWindowDimensions();
  const scale = Math.min(useTextScale(), 1.4);
  const height = Math.round(ITEM_HEIGHT * scale);
  const count = 1 + [canLeave, onInvite, onPhoto].filter(Boolean).length;
  return (
    <RowMenu
      isOpen={profile !== null && anchor !== null}
      label={profile?.display_name ?? ''}
      place={
        anchor && {
          width: 230 * scale,
          top: menuPlace(anchor, window.height, 12 + height * count).top,
          right: Math.max(8, window.width - (anchor.x + anchor.width) + 8),
        }
      }
      onClose={onClose}
    >
      {onInvite && (
        <Item icon="link" label="Пригласить в дневник" height={height} onPress={onInvite} />
      )}
      {onPhoto && <Item icon="camera" label="Фото" height={height} onPress={onPhoto} />}
      <Item icon="archive" label="В архив" height={height} onPress={onArchive} />
      {canLeave && (
        <Item danger icon="leave" label="Отключиться" height={height} onPress={onLeave} />
      )}
    </RowMenu>
  );
}

interface ItemProps {
  icon: keyof typeof ICONS;
  label: string;
  danger?: boolean;
  height: number;
  onPress: () => void;
}

function Item({ icon, danger = false, ...item }: ItemProps) {
  const { colors } = useTheme();
  const color = danger ? colors.worse : colors.text;
  const drawing = <LineIcon path={ICONS[icon]} color={color} stroke={2} />;
  return <RowMenuItem {...item} pressedLook="row" icon={drawing} color={color} />;
}
