import { memo, useMemo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';

import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { NO_SHRINK_STYLE } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import { useSvgId } from '@/foundation/ui/useSvgId';
import Svg, { Defs, G, Path, RadialGradient, Stop } from '@/platform/svg';
import { PlateFlash } from '@/workout-ui/PlateFlash';
import { arcPath, makePlate, type PlateDrawing, stateOf } from '@/workout-ui/plateState';
import { usePlateMotion } from '@/workout-ui/usePlateMotion';

interface PlateGlyphProps {
  done: number;
  /** 0 without a plan. */
  planned: number;
  size: number;
  current?: boolean;
  palette?: 'brand' | 'competition';
  frozen?: boolean;
  /** The surface behind it, for the edge of the badge. */
  background?: string;
  animate?: boolean;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
}

const FRAME = '-12 -12 24 24';

/** A weight plate that grows with every done set. */
export const PlateGlyph = memo(function PlateGlyph({
  done,
  planned,
  size,
  current = false,
  palette = 'brand',
  frozen = false,
  background,
  animate = true,
  accessibilityLabel,
  style,
}: PlateGlyphProps) {
  const { colors } = useTheme();
  const frost = useSvgId('vxFrost');
  const plate = useMemo(
    () => makePlate(palette === 'competition', colors.done, colors.controlBorder, `url(#${frost})`),
    [palette, colors, frost],
  );
  const state = stateOf(done, planned, current, frozen);
  const drawing = plate(state);
  const motion = usePlateMotion({ done, planned, state, animate });
  const over = frozen ? 0 : done - Math.max(planned, 0);

  return (
    <View
      {...(accessibilityLabel
        ? { accessible: true, accessibilityRole: 'image', accessibilityLabel }
        : { 'aria-hidden': true, importantForAccessibility: 'no-hide-descendants' })}
      style={[{ width: size, height: size }, over > 0 && styles.withBadge, style]}
    >
      {drawing.slot !== '' && (
        <Svg width={size} height={size} viewBox={FRAME} style={[styles.layer, NO_SHRINK_STYLE]}>
          <Path
            d={drawing.slot}
            fill="none"
            stroke={drawing.slotColor}
            strokeWidth={1.3}
            strokeDasharray={drawing.dash || undefined}
          />
        </Svg>
      )}
      {drawing.body !== '' && (
        <Animated.View
          pointerEvents="none"
          style={[styles.layer, motion.look]}
          onCSSAnimationEnd={motion.endPop}
        >
          <Svg width={size} height={size} viewBox={FRAME} style={NO_SHRINK_STYLE}>
            {frozen && <Frost id={frost} />}
            <Disc drawing={drawing} />
            {frozen && (
              <Path
                d={arcPath(9.9, 290, 342)}
                fill="none"
                stroke="rgba(255, 255, 255, 0.9)"
                strokeWidth={1}
              />
            )}
          </Svg>
        </Animated.View>
      )}
      {motion.flashes > 0 && (
        <PlateFlash key={motion.flashes} size={size} onEnd={motion.endFlash} />
      )}
      {over > 0 && <OverBadge count={over} large={size >= 48} background={background} />}
    </View>
  );
});

function Disc({ drawing }: { drawing: PlateDrawing }) {
  const { detail } = drawing;
  return (
    <G fill="none">
      <Path d={drawing.body} fill={drawing.fill} fillRule="evenodd" />
      <Path d={drawing.groove} stroke={detail} strokeWidth={0.8} />
      <Path d={drawing.rim} stroke={drawing.rimColor} strokeWidth={drawing.rimW} />
      <Path d={drawing.grip} stroke={detail} strokeWidth={drawing.gripW} strokeLinecap="round" />
      <Path
        d={drawing.hub}
        fill={drawing.hubFill}
        fillRule="evenodd"
        stroke={detail}
        strokeWidth={0.7}
      />
      <Path
        d={drawing.facets}
        stroke="rgba(255, 255, 255, 0.55)"
        strokeWidth={0.45}
        strokeLinecap="round"
      />
    </G>
  );
}

function Frost({ id }: { id: string }) {
  return (
    <Defs>
      <RadialGradient id={id} gradientUnits="userSpaceOnUse" cx={-4} cy={-5} fx={-4} fy={-5} r={18}>
        <Stop offset={0} stopColor="#f2f9fd" />
        <Stop offset={0.45} stopColor="#b4d2e8" />
        <Stop offset={1} stopColor="#6492ba" />
      </RadialGradient>
    </Defs>
  );
}

interface OverBadgeProps {
  count: number;
  large: boolean;
  background: string | undefined;
}

/** Sets beyond the plan. */
function OverBadge({ count, large, background }: OverBadgeProps) {
  const { colors, ink } = useTheme();
  return (
    <View
      pointerEvents="none"
      style={[
        styles.badge,
        large ? styles.largeBadge : styles.smallBadge,
        { backgroundColor: colors.done, borderColor: background ?? colors.panel },
      ]}
    >
      <Text allowFontScaling={false} numberOfLines={1} style={[styles.badgeText, ink.onDone]}>
        +{count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  withBadge: { marginRight: 8 },
  layer: { position: 'absolute', top: 0, left: 0 },
  badge: { ...centred, position: 'absolute', borderRadius: 999, borderWidth: 2 },
  largeBadge: { height: 24, paddingHorizontal: 6, right: -10, top: -4 },
  smallBadge: { height: 17, paddingHorizontal: 3, right: -13, top: -9 },
  badgeText: face('heavy', 9),
});
