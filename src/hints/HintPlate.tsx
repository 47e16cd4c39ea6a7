import { type ReactNode, useEffect, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useTextScale, useTouchSize } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

/** The pointer: its side, and its centre from the left edge, or from the right one when negative. */
export interface HintTail {
  edge: 'top' | 'bottom';
  at: number;
}

interface HintPlateProps {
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

const BORDER = 1;
const TAIL = 14;
/** The tip then stands 8 points beyond the plate. */
const TAIL_OFFSET = -6;
const LINE = 20;

/** A small plate that explains the control at which it points. */
export function HintPlate(props: HintPlateProps) {
  const { text, tail = null, onOk, onOff, offAllowed = true, onShown, children, style } = props;
  const { colors, ink, radius, themeName, screenOnly } = useTheme();
  const height = Math.max(36, useTouchSize() - 8);
  const reach = (44 - height) / 2;
  const hitSlop = reach > 0 ? { top: reach, bottom: reach } : undefined;

  const whenShown = useRef(onShown);
  useEffect(() => {
    whenShown.current = onShown;
  }, [onShown]);
  useEffect(() => {
    whenShown.current?.();
  }, []);

  return (
    <View
      accessibilityLiveRegion={children ? 'polite' : undefined}
      style={[
        styles.plate,
        { backgroundColor: colors.panel, borderColor: colors.now, borderRadius: radius.md },
        tail?.edge === 'top' && styles.roomAbove,
        tail?.edge === 'bottom' && styles.roomBelow,
        style,
        screenOnly,
      ]}
    >
      {tail && <Tail tail={tail} />}
      {children ?? <HintText text={text} />}
      <View style={styles.actions}>
        <Pressable
          hitSlop={hitSlop}
          onPress={onOk}
          pressedLook="card"
          style={[
            styles.button,
            { minHeight: height, backgroundColor: colors.now, borderRadius: radius.pill },
          ]}
        >
          <Text style={[styles.label, { color: themeName === 'dark' ? '#000000' : '#ffffff' }]}>
            Понятно
          </Text>
        </Pressable>
        {offAllowed && onOff && (
          <Pressable
            accessibilityHint="Выключает все подсказки"
            hitSlop={hitSlop}
            onPress={onOff}
            pressedLook="card"
            style={[styles.button, { minHeight: height }]}
          >
            <Text style={[styles.label, ink.muted]}>Без подсказок</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

function HintText({ text }: { text: string }) {
  const { colors, ink } = useTheme();
  const besideFirstLine = { marginTop: (LINE * useTextScale() - LINE) / 2 };
  return (
    <View style={styles.content}>
      <View aria-hidden style={[styles.badge, besideFirstLine, { borderColor: colors.now }]}>
        <Text allowFontScaling={false} style={[styles.badgeLetter, ink.now]}>
          i
        </Text>
      </View>
      <Text
        accessibilityLabel={`Подсказка. ${text}`}
        accessibilityLiveRegion="polite"
        style={[styles.text, ink.text]}
      >
        {text}
      </Text>
    </View>
  );
}

function Tail({ tail: { edge, at } }: { tail: HintTail }) {
  const { colors } = useTheme();
  const side = edge === 'top' ? styles.tailTop : styles.tailBottom;
  const start = Math.abs(at) - TAIL / 2 - BORDER;
  const place = at >= 0 ? { left: start } : { right: start };
  const look = { backgroundColor: colors.panel, borderColor: colors.now };
  return <View aria-hidden style={[styles.tail, side, place, look]} />;
}

const styles = StyleSheet.create({
  plate: {
    borderWidth: BORDER,
    padding: 12,
    gap: 10,
    marginVertical: 4,
  },
  roomAbove: { marginTop: 12 },
  roomBelow: { marginBottom: 12 },
  content: { flexDirection: 'row', gap: 10 },
  badge: { ...centred, width: 20, height: 20, borderRadius: 10, borderWidth: 1.5 },
  badgeLetter: face('heavy', 12),
  text: { flex: 1, fontFamily: fonts.regular, fontSize: 14, lineHeight: LINE },
  actions: { ...inRow, flexWrap: 'wrap', gap: 4 },
  button: { justifyContent: 'center', paddingHorizontal: 14 },
  label: face('bold', 14),
  tail: { position: 'absolute', width: TAIL, height: TAIL, transform: [{ rotate: '45deg' }] },
  tailTop: { top: TAIL_OFFSET, borderLeftWidth: BORDER, borderTopWidth: BORDER },
  tailBottom: { bottom: TAIL_OFFSET, borderRightWidth: BORDER, borderBottomWidth: BORDER },
});
