import { fonts } from '@/foundation/palettes';
import { typo } from '@/foundation/russian';
import { Text, type TextProps } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';
import { tabular } from '@/workout-ui/useWorkoutStyles';
import { useLargeSize } from '@/active-workout/large/useLargeSize';

interface LargeTextProps extends TextProps {
  size: number;
  color?: string;
  children: string;
}

export function LargeText({ size, color, style, children, ...rest }: LargeTextProps) {
  const { colors } = useTheme();
  const { scaled } = useLargeSize();
  const fontSize = scaled(size);
  return (
    <Text
      {...rest}
      allowFontScaling={false}
      style={[
        tabular,
        {
          color: color ?? colors.text,
          fontFamily: fonts.bold,
          fontSize,
          lineHeight: Math.round(fontSize * 1.22),
        },
        style,
      ]}
    >
      {typo(children)}
    </Text>
  );
}
