import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

export function Header({ title, sub }: { title: string; sub?: string }) {
  const { ink } = useTheme();
  return (
    <View>
      {sub && <Text style={[styles.sub, ink.faint]}>{sub}</Text>}
      <Text accessibilityRole="header" style={[styles.title, ink.text]}>
        {typo(title)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  title: face('heavy', 22),
  sub: face('semibold', 13),
});
