import Svg, { Circle, Path } from '@/platform/svg';

export function EyeIcon({ color, crossed = false }: { color: string; crossed?: boolean }) {
  const line = { stroke: color, strokeWidth: 2, strokeLinecap: 'round' } as const;
  return (
    <Svg width={22} height={22} viewBox="0 0 24 24" fill="none">
      <Path
        d="M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12Z"
        strokeLinejoin="round"
        {...line}
      />
      <Circle cx={12} cy={12} r={3} {...line} />
      {crossed && <Path d="M4 20 20 4" {...line} />}
    </Svg>
  );
}
