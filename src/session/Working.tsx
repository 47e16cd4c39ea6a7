import { ActivityIndicator, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';

/** A whole screen that waits. */
export function Working() {
  const { colors } = useTheme();
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      <ActivityIndicator size="large" color={colors.accent} />
    </View>
  );
}
