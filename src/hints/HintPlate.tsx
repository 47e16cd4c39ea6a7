import { type ReactNode, useEffect, useRef } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { fonts } from '@/foundation/palettes';
import { Text } from '@/foundation/ui/Text';
import { useTouchSize } from '@/foundation/useA11y';
import { useTheme } from '@/foundation/useTheme';

/** The pointer: its side, and its centre from the left edge, or from the right one when negative. */
export interface HintTail {
  edge: 'top' | 'bottom';
  at: number;
}

export interface HintPlateProps {
  text: string;
  tail?: HintTail | null;
  onOk: () => void;
  onOff?: () => void;
  offAllowed?: boolean;
  /** Called once, when the plate first shows. */
  onShown?: () => void;
  /** Takes the place of the text. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

const TAIL = 14;
const TAIL_REACH = 8;

/** A small plate that explains the control at which it points. */
export function HintPlate(props: HintPlateProps) {
  const { text, tail = null, onOk, onOff, offAllowed = true, onShown, children, style } = props;
  const { colors, radius, themeName } = useTheme();
  const height = Math.max(36, useTouchSize() - 8);
  const reach = (44 - height) / 2;
  const hitSlop = reach > 0 ? { top: reach, bottom: reach } : undefined;

  const whenShown = useRef(onShown);
  useEffect(() => {
    whenShown.current = onShown;
  }, [onShown]);
  useEffect(() => whenShown.current?.(), []);

  return (
    <View
      accessibilityLiveRegion="polite"
      style={[
        styles.plate,
        { backgroundColor: colors.panel, borderColor: colors.now, borderRadius: radius.md },
        tail?.edge === 'top' && styles.roomAbove,
        tail?.edge === 'bottom' && styles.roomBelow,
        style,
      ]}
    >
      {tail && <Tail tail={tail} />}
      {children ?? <HintText text={text} />}
      <View style={styles.actions}>
        <Pressable
          accessibilityRole="button"
          hitSlop={hitSlop}
          onPress={onOk}
          style={({ pressed }) => [
            styles.button,
            { minHeight: height, backgroundColor: colors.now, borderRadius: radius.pill },
            pressed && styles.pressed,
          ]}
        >
          <Text style={[styles.label, { color: themeName === 'dark' ? '#000000' : '#ffffff' }]}>
            Понятно
          </Text>
        </Pressable>
        {offAllowed && onOff && (
          <Pressable
            accessibilityRole="button"
            accessibilityHint="Выключает все подсказки"
            hitSlop={hitSlop}
            onPress={onOff}
            style={({ pressed }) => [
              styles.button,
              { minHeight: height },
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.label, { color: colors.muted }]}>Без подсказок</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

function HintText({ text }: { text: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.content}>
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[styles.badge, { borderColor: colors.now }]}
      >
        <Text allowFontScaling={false} style={[styles.badgeLetter, { color: colors.now }]}>
          i
        </Text>
      </View>
      <Text accessibilityLabel={`Подсказка. ${text}`} style={[styles.text, { color: colors.text }]}>
        {text}
      </Text>
    </View>
  );
}

function Tail({ tail: { edge, at } }: { tail: HintTail }) {
  const { colors } = useTheme();
  const side = edge === 'top' ? styles.tailTop : styles.tailBottom;
  const place = at >= 0 ? { left: at - TAIL / 2 } : { right: -at - TAIL / 2 };
  const look = { backgroundColor: colors.panel, borderColor: colors.now };
  return <View aria-hidden style={[styles.tail, side, place, look]} />;
}

const styles = StyleSheet.create({
  plate: { borderWidth: 1, padding: 12, gap: 10, marginVertical: 4 },
  roomAbove: { marginTop: 12 },
  roomBelow: { marginBottom: 12 },
  content: { flexDirection: 'row', gap: 10 },
  badge: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeLetter: { fontFamily: fonts.heavy, fontSize: 12, lineHeight: 16 },
  text: { flex: 1, fontFamily: fonts.regular, fontSize: 14, lineHeight: 20 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 4 },
  button: { justifyContent: 'center', paddingHorizontal: 14 },
  pressed: { opacity: 0.7 },
  label: { fontFamily: fonts.bold, fontSize: 14, lineHeight: 20 },
  tail: { position: 'absolute', width: TAIL, height: TAIL, transform: [{ rotate: '45deg' }] },
  // The border of the plate moves its inner edge by one point.
  tailTop: { top: -TAIL_REACH - 1, borderLeftWidth: 1, borderTopWidth: 1 },
  tailBottom: { bottom: -TAIL_REACH - 1, borderRightWidth: 1, borderBottomWidth: 1 },
});
