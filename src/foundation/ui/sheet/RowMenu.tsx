import { memo, type ReactNode, useEffect, useEffectEvent } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';
import { ModalWindow } from '@/foundation/ui/sheet/ModalWindow';
import { Text } from '@/foundation/ui/Text';

interface RowMenuProps {
  isOpen: boolean;
  label: string;
  /** In the window, with the menu's width. */
  place: Pick<ViewStyle, 'top' | 'left' | 'right' | 'width' | 'minWidth'> | null;
  onClose: () => void;
  /** The items of the menu, which close it themselves. */
  children: ReactNode;
}

/** What can be done with a row of a list, beside the row. */
export function RowMenu({ isOpen, label, onClose, ...menu }: RowMenuProps) {
  const { width } = useWindowDimensions();
  const turned = useEffectEvent(() => isOpen && onClose());
  // In a window of another width the rows have moved, and the menu would stand beside another one.
  useEffect(() => void turned(), [width]);
  return (
    <ModalWindow visible={isOpen} animation="fade" label={label} onRequestClose={onClose}>
      {/* Before its backdrop, so that the keyboard and the screen reader begin with it. */}
      <Menu isOpen={isOpen} {...menu} />
      <Pressable
        accessibilityLabel="Закрыть меню"
        pressedLook="none"
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      />
    </ModalWindow>
  );
}

/** Keeps its content while the menu fades away. */
const Menu = memo(
  function Menu({ place, children }: Omit<RowMenuProps, 'label' | 'onClose'>) {
    const { colors, lines, radius } = useTheme();
    return (
      <View
        accessibilityRole="menu"
        style={[
          styles.menu,
          {
            backgroundColor: colors.panel,
            borderColor: colors.border,
            borderWidth: lines.card,
            borderRadius: radius.md,
          },
          place,
        ]}
      >
        {children}
      </View>
    );
  },
  (_, { isOpen }) => !isOpen,
);

interface RowMenuItemProps extends Pick<PressableProps, 'pressedLook'> {
  icon: ReactNode;
  label: string;
  color: string;
  height?: number;
  onPress: () => void;
}

export function RowMenuItem({ icon, label, color, height = 48, ...press }: RowMenuItemProps) {
  return (
    <Pressable
      {...press}
      accessibilityRole="menuitem"
      accessibilityLabel={label}
      style={[styles.item, { minHeight: height }]}
    >
      {icon}
      <Text numberOfLines={1} maxFontSizeMultiplier={1.4} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  menu: {
    position: 'absolute',
    zIndex: 1,
    paddingVertical: 6,
    overflow: 'hidden',
    boxShadow: '0 8px 28px rgba(0, 0, 0, 0.35)',
  },
  item: { ...inRow, paddingHorizontal: 14, gap: 12 },
  label: { flexShrink: 1, ...face('semibold', 15) },
});
