import { StyleSheet, View } from 'react-native';

import { ActionButton } from '@/exercises/detail/ActionButton';
import { NBSP } from '@/foundation/russian';
import { useLargeText, useTextScale } from '@/foundation/useA11y';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useTheme } from '@/foundation/useTheme';
import { InfoGlyph, PlusIcon } from '@/plan/CalendarParts';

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
  const enlarged = useTextScale() > 1;
  const share = !stacked && (enlarged ? styles.grown : styles.share);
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
  side: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  stack: { gap: 8 },
  share: { flex: 1 },
  // Larger words need more than half, or a line of their own.
  grown: { flexGrow: 1 },
});
