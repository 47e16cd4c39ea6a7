import { StyleSheet, View } from 'react-native';

import { ActionButton } from '@/exercises/detail/ActionButton';
import { NBSP } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { InfoGlyph, PlusIcon } from '@/foundation/ui/icons/Glyphs';
import { useFoldLayout } from '@/foundation/useFoldLayout';

interface HeadActionsProps {
  onTechnique: () => void;
  /** Absent where the diary may not be changed. */
  onAdd?: () => void;
}

export function HeadActions({ onTechnique, onAdd }: HeadActionsProps) {
  const { colors } = useTheme();
  const { isWide } = useFoldLayout();
  const large = useLargeText();
  const stacked = isWide || large;
  const share = !stacked && styles.share;
  return (
    <View style={stacked ? styles.stack : styles.side}>
      <ActionButton
        label="Техника"
        hint="Техника выполнения и ваша заметка"
        icon={<InfoGlyph size={18} />}
        height={46}
        onPress={onTechnique}
        style={share}
      />
      {onAdd && (
        <ActionButton
          label={`В${NBSP}тренировку`}
          icon={<PlusIcon color={colors.text} />}
          height={46}
          onPress={onAdd}
          style={share}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  side: { flexDirection: 'row', gap: 8 },
  stack: { gap: 8 },
  share: { flex: 1 },
});
