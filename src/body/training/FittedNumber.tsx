import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface FittedFigureProps {
  width?: number;
  color: string;
  children: string;
}

/**
 * A figure at the end of its column; a long one gets smaller. The view has the width, because in
 * browsers a text's own width would shrink together with its letters.
 */
export function FittedNumber({ width, color, children }: FittedFigureProps) {
  return (
    <View style={{ width }}>
      <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.figure, tabular, { color }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ figure: { ...face('heavy', 13), textAlign: 'right' } });
