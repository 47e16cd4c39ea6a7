import { StyleSheet } from 'react-native';

import Svg, { Path } from '@/platform/svg';

interface LineIconProps {
  /** On a square of 24 units. */
  path: string;
  color: string;
  size?: number;
  stroke?: number;
}

/** An icon of lines with round ends. */
export function LineIcon({ path, color, size = 20, stroke = 2.4 }: LineIconProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" style={styles.whole}>
      <Path
        d={path}
        stroke={color}
        strokeWidth={stroke}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}

const styles = StyleSheet.create({
  // In a browser a long text beside the icon would squeeze it, and cutting off what lies outside of
  // it costs time in every frame.
  whole: { flexShrink: 0, overflow: 'visible' },
});
export const NO_SHRINK_STYLE = styles.whole;
