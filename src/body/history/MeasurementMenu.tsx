import type { ComponentType } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { EyeIcon, TrashIcon } from '@/body/history/menuIcons';
import { menuPlace, type RowFrame } from '@/body/history/menuPlace';
import { dateLong } from '@/foundation/language/days';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { ModalWindow } from '@/foundation/ui/sheet/ModalWindow';
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';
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
  const { colors, lines, radius } = useTheme();
  const { height } = useWindowDimensions();
  const isOpen = frame !== null && measurement !== null;
  // It fades away where it stood.
  const { content: place } = useShown(frame);
  const { content: shown } = useShown(measurement);
  if (!place || !shown) return null;
  const label = `Замер ${dateLong(shown.measured_on)}`;
  return (
    <ModalWindow visible={isOpen} animation="fade" label={label} onRequestClose={onClose}>
      <Pressable
        accessibilityLabel="Закрыть меню"
        pressedLook="none"
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      />
      <View
        accessibilityRole="menu"
        accessibilityLabel={label}
        style={[
          styles.menu,
          menuPlace(place, height),
          {
            backgroundColor: colors.panel,
            borderColor: colors.border,
            borderWidth: lines.hairline,
            borderRadius: radius.md,
          },
        ]}
      >
        <Item icon={EyeIcon} label="Показать замер" color={colors.text} onPress={onShow} />
        <Item icon={TrashIcon} label="Удалить замер" color={colors.danger} onPress={onDelete} />
      </View>
    </ModalWindow>
  );
}

interface ItemProps {
  icon: ComponentType<{ color: string }>;
  label: string;
  color: string;
  onPress: () => void;
}

function Item({ icon: Icon, label, color, onPress }: ItemProps) {
  return (
    <Pressable accessibilityRole="menuitem" onPress={onPress} style={styles.item}>
      <Icon color={color} />
      <Text style={[styles.label, { color }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  menu: {
    position: 'absolute',
    width: 220,
    paddingVertical: 6,
    boxShadow: '0 8px 24px rgba(0, 0, 0, 0.25)',
  },
  item: {
    minHeight: 48,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  label: face('semibold', 15),
});
