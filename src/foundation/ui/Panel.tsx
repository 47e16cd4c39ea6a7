import { StyleSheet, View, type ViewProps } from 'react-native';

import { radius } from '@/foundation/theme/palettes';
import { useSurface } from '@/foundation/ui/useWorkoutStyles';

/** The ground of a card. */
export function Panel({ style, ...rest }: ViewProps) {
  const surface = useSurface();
  return <View {...rest} style={[styles.panel, surface, style]} />;
}

const styles = StyleSheet.create({ panel: { padding: 14, borderRadius: radius.lg } });
