import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Box } from '@/body/segments/figure/bodyRegions';
import type { BodySide } from '@/foundation/figure/anatomy';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import Svg, { ClipPath, Defs, Rect } from '@/platform/svg';

interface FigureViewsProps {
  gap: number;
  accessibilityLabel?: string;
  children: ReactNode;
}

/** The front and the back of a body, one picture for the screen reader. */
export function FigureViews({ gap, accessibilityLabel, children }: FigureViewsProps) {
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={accessibilityLabel}
      style={[styles.views, { gap }]}
    >
      {children}
    </View>
  );
}

interface FigureViewProps {
  width: number;
  height: number;
  viewBox: string;
  /** Below the drawing. */
  caption: ReactNode;
  children: ReactNode;
}

/** One side of a body. Where there is no room for its width, it gets smaller as a whole. */
export function FigureView({ width, height, viewBox, caption, children }: FigureViewProps) {
  return (
    <View style={[styles.view, { width }]}>
      <View style={{ aspectRatio: width / height }}>
        <Svg width="100%" height="100%" viewBox={viewBox}>
          {children}
        </Svg>
      </View>
      {caption}
    </View>
  );
}

interface HalfClipsProps {
  id: string;
  halves: readonly { clip: Box }[];
}

/** Cuts a picture into its halves: what belongs to one is clipped by `url(#id0)` or `url(#id1)`. */
export function HalfClips({ id, halves }: HalfClipsProps) {
  return (
    <Defs>
      {halves.map(({ clip }, index) => (
        <ClipPath key={index} id={id + index}>
          <Rect {...clip} />
        </ClipPath>
      ))}
    </Defs>
  );
}

interface SideCaptionProps {
  side: BodySide;
  top: number;
  inset?: number;
}

/** Says which side of the body each half of the picture shows. */
export function SideCaption({ side, top, inset = 0 }: SideCaptionProps) {
  const { ink } = useTheme();
  const [first, word, last] = side === 'front' ? ['П', 'спереди', 'Л'] : ['Л', 'сзади', 'П'];
  const letter = [styles.letter, ink.muted];
  return (
    <View style={[styles.caption, { marginTop: top, paddingHorizontal: inset }]}>
      <Text maxFontSizeMultiplier={1.2} style={letter}>
        {first}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.word, ink.faint]}>
        {word}
      </Text>
      <Text maxFontSizeMultiplier={1.2} style={letter}>
        {last}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  views: { flexDirection: 'row', justifyContent: 'center' },
  view: { flexShrink: 1 },
  caption: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline' },
  letter: face('heavy', 12),
  word: { flexShrink: 1, ...face('regular', 12) },
});
