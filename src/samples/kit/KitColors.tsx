import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { GroupTitle } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';

export function KitColors() {
  const { colors, ink } = useTheme();
  return (
    <>
      <GroupTitle heading>Цвета</GroupTitle>
      <View style={styles.colors}>
        {Object.entries(colors).map(([name, value]) => (
          <View key={name} style={styles.color}>
            <View style={[styles.swatch, { borderColor: colors.border }]}>
              {(typeof value === 'string' ? [value] : value).map((color, step) => (
                <View key={step} style={[styles.step, { backgroundColor: color }]} />
              ))}
            </View>
            <Text numberOfLines={1} style={[styles.name, ink.muted]}>
              {name}
            </Text>
          </View>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  colors: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  color: { width: 84, gap: 4 },
  swatch: {
    height: 40,
    borderRadius: 10,
    borderWidth: 1,
    overflow: 'hidden',
    flexDirection: 'row',
  },
  step: { flex: 1 },
  name: face('regular', 10),
});
