import { useLargeSize } from '@/active-workout/large/useLargeSize';
import { typo } from '@/foundation/language/russian';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text, type TextProps } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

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
