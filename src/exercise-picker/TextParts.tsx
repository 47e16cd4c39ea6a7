import type { TextPart } from '@/exercise-picker/pickerRow';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface TextPartsProps {
  parts: readonly TextPart[];
  size: 'name' | 'meta';
}

/** Inside a text: what the search matched stands out. */
export function TextParts({ parts, size }: TextPartsProps) {
  const { colors } = useTheme();
  const plain = {
    fontFamily: fonts.regular,
    color: size === 'name' ? colors.muted : colors.faint,
  };
  // Most rows are plain: each part would be a text of its own.
  if (size === 'meta' && !parts.some(part => part.strong)) {
    return parts.map(part => part.text).join('');
  }
  const strong = { fontFamily: fonts.heavy, color: colors.text };
  return parts.map((part, at) => (
    <Text key={at} style={part.strong ? strong : plain}>
      {part.text}
    </Text>
  ));
}
