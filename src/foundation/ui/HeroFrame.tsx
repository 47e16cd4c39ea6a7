import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { type Glows, HeroBackdrop } from '@/foundation/ui/HeroBackdrop';
import { useMeasuredSize } from '@/foundation/useMeasuredSize';

interface HeroFrameProps {
  children: ReactNode;
  glows?: Glows;
  /** The style of the card itself; `style` is that of its shadow. */
  cardStyle: ViewStyle;
  style?: StyleProp<ViewStyle>;
}

/** The ground of a main card with its lights, dark blue in both themes. */
export function HeroFrame({ children, glows, cardStyle, style }: HeroFrameProps) {
  const { colors, lines, radius } = useTheme();
  const [size, onLayout] = useMeasuredSize();
  const corner = { borderRadius: radius.xl };
  return (
    <View style={[corner, { boxShadow: `0px 14px 40px -18px ${colors.heroShadow}` }, style]}>
      <View
        onLayout={onLayout}
        style={[
          cardStyle,
          corner,
          {
            overflow: 'hidden',
            backgroundColor: colors.hero,
            borderColor: colors.heroBorder,
            borderWidth: lines.card,
          },
        ]}
      >
        <HeroBackdrop {...size} glows={glows} />
        {children}
      </View>
    </View>
  );
}
