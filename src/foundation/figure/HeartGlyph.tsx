import Svg, { Path } from '@/platform/svg';

const HEART =
  'M12 5.7C13 4.4 14.4 3.6 16.1 3.6C19.1 3.6 21.5 6 21.5 9.1C21.5 13.3 17.2 17.6 12.6 20.98Q12 21.42 11.4 20.98C6.8 17.6 2.5 13.3 2.5 9.1C2.5 6 4.9 3.6 7.9 3.6C9.6 3.6 11 4.4 12 5.7z';

export function HeartGlyph({ color, size }: { color: string; size: number }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path d={HEART} fill={color} />
    </Svg>
  );
}
