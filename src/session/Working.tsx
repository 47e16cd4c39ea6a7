import { ActivityIndicator, View } from 'react-native';

import type { Palette } from '@/foundation/theme/palettes';

/** A whole screen that waits. */
export function Working({ colors }: { colors: Palette }) {
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      <ActivityIndicator size="large" color={colors.accent} />
    </View>
  );
}
