import { StyleSheet, View } from 'react-native';

import { type Way, WAYS } from '@/body/entry/add/ways';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceCard } from '@/foundation/ui/ChoiceCard';
import { Text } from '@/foundation/ui/Text';

interface WayChoiceProps {
  value: Way;
  onChange: (way: Way) => void;
}

export function WayChoice({ value, onChange }: WayChoiceProps) {
  const { colors } = useTheme();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Способ" style={styles.ways}>
      {WAYS.map(({ id, title, hint, icon: Icon }) => (
        <ChoiceCard key={id} on={id === value} minHeight={72} onPress={() => onChange(id)}>
          <Icon color={id === value ? colors.text : colors.muted} />
          <View style={styles.words}>
            <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
            <Text style={[styles.hint, { color: colors.muted }]}>{typo(hint)}</Text>
          </View>
        </ChoiceCard>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { gap: 8 },
  words: { flex: 1, gap: 2 },
  title: face('bold', 15),
  hint: face('regular', 13),
});
