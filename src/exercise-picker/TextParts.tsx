import { mergedTextParts, type TextPart } from '@/exercise-picker/pickerRow';
import { dotsAtLineEnd } from '@/foundation/language/russian';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** Inside a text: what the search matched stands out. */
export function TextParts({ parts }: { parts: readonly TextPart[] }) {
  const { colors } = useTheme();
  const strong = { fontFamily: fonts.heavy, color: colors.text };
  return mergedTextParts(parts).map((part, at) =>
    part.strong ? (
      <Text key={at} style={strong}>
        {part.text}
      </Text>
    ) : (
      dotsAtLineEnd(part.text)
    ),
  );
}
