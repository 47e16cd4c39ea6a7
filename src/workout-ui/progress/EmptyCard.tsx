import { StyleSheet, View } from 'react-native';

import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

export function EmptyCard({ title, body }: { title: string; body: string }) {
  const text = useProgressStyles();
  return (
    <View style={[text.panel, styles.empty]}>
      <Text style={text.title}>{title}</Text>
      <Text style={text.body}>{body}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { gap: 4 },
});
