import { StyleSheet, View } from 'react-native';

import { Button } from '@/foundation/ui/Button';
import { InfoGlyph, PlusIcon } from '@/foundation/ui/icons/Glyphs';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useIsCrowded } from '@/foundation/useIsCrowded';

interface HeadActionsProps {
  onTechnique: () => void;
  /** Absent where the diary may not be changed. */
  onAdd?: () => void;
}

export function HeadActions({ onTechnique, onAdd }: HeadActionsProps) {
  const { isWide } = useFoldLayout();
  const crowded = useIsCrowded();
  const stacked = isWide || crowded;
  const share = !stacked && styles.share;
  return (
    <View style={stacked ? styles.stack : styles.side}>
      <Button
        kind="outlined"
        label="Техника"
        accessibilityHint="Техника выполнения и ваша заметка"
        icon={InfoGlyph}
        lines={1}
        onPress={onTechnique}
        style={share}
      />
      {onAdd && (
        <Button
          kind="outlined"
          label="В тренировку"
          icon={PlusIcon}
          lines={1}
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
  // Narrower ends, so that a small phone has room for the words.
  share: { flex: 1, paddingHorizontal: 12 },
});
