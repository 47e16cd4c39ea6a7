import { memo, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { type Anchor, MENU_PADDING, MENU_WIDTH, menuPlace } from '@/coach/list/actions/menuPlace';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';
import { ModalWindow } from '@/foundation/ui/sheet/ModalWindow';
import { Text } from '@/foundation/ui/Text';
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
  anchor: Anchor | null;
  canLeave: boolean;
  onArchive: () => void;
  onLeave: () => void;
  onInvite?: () => void;
  onPhoto?: () => void;
  onClose: () => void;
}

/** What can be done with an athlete's diary without opening it. Its handlers close it. */
export function AthleteMenu({ profile, anchor, onClose, ...rest }: AthleteMenuProps) {
  const isOpen = profile !== null && anchor !== null;
  return (
    <ModalWindow visible={isOpen} animation="fade" onRequestClose={onClose}>
      <Pressable
        accessibilityLabel="Закрыть меню"
        pressedLook="none"
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      />
      <Kept isOpen={isOpen}>{isOpen && <Items profile={profile} anchor={anchor} {...rest} />}</Kept>
    </ModalWindow>
  );
}

/** While the menu fades away it shows what it showed. */
const Kept = memo(
  ({ children }: { isOpen: boolean; children: ReactNode }) => children,
  (_, { isOpen }) => !isOpen,
);

type ItemsProps = Omit<AthleteMenuProps, 'profile' | 'anchor' | 'onClose'> & {
  profile: Profile;
  anchor: Anchor;
};

function Items({ profile, anchor, canLeave, onArchive, onLeave, onInvite, onPhoto }: ItemsProps) {
  const { colors, lines, radius } = useTheme();
  const window = useWindowDimensions();
  const scale = useTextScale();
  const itemHeight = Math.round(ITEM_HEIGHT * Math.min(scale, 1.4));
  const count = 1 + [canLeave, onInvite, onPhoto].filter(Boolean).length;
  const look = { backgroundColor: colors.panel, borderColor: colors.border };
  return (
    <View
      accessibilityRole="menu"
      accessibilityLabel={profile.display_name}
      style={[
        styles.menu,
        look,
        menuPlace(anchor, window, count, itemHeight),
        {
          width: MENU_WIDTH * Math.min(scale, 1.4),
          borderWidth: lines.card,
          borderRadius: radius.md,
        },
      ]}
    >
      {onInvite && (
        <Item icon="link" label="Пригласить в дневник" height={itemHeight} onPress={onInvite} />
      )}
      {onPhoto && <Item icon="camera" label="Фото" height={itemHeight} onPress={onPhoto} />}
      <Item icon="archive" label="В архив" height={itemHeight} onPress={onArchive} />
      {canLeave && (
        <Item danger icon="leave" label="Отключиться" height={itemHeight} onPress={onLeave} />
      )}
    </View>
  );
}

interface ItemProps {
  icon: keyof typeof ICONS;
  label: string;
  danger?: boolean;
  height: number;
  onPress: () => void;
}

function Item({ icon, label, danger = false, height, onPress }: ItemProps) {
  const { colors } = useTheme();
  const color = danger ? colors.worse : colors.text;
  return (
    <Pressable
      accessibilityRole="menuitem"
      accessibilityLabel={label}
      pressedLook="row"
      onPress={onPress}
      style={[styles.item, { minHeight: height }]}
    >
      <LineIcon path={ICONS[icon]} color={color} stroke={2} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.4} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  menu: {
    position: 'absolute',
    paddingVertical: MENU_PADDING,
    overflow: 'hidden',
    boxShadow: '0 8px 28px rgba(0, 0, 0, 0.35)',
  },
  item: { paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flexShrink: 1, ...face('semibold', 15) },
});
