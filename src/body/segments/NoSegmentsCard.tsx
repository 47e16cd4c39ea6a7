import { View } from 'react-native';

import { UNREACHABLE } from '@/body/segments/useSegmentRetries';
import { typo } from '@/foundation/language/russian';
import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface NoSegmentsCardProps {
  loading: boolean;
  unreachable: boolean;
  /** The height of the card that is expected, so that the page doesn't jump when it comes. */
  height: number;
}

const NONE = 'В замерах нет сегментов. Они есть в PDF-отчёте InBody или вводятся вручную.';

/** Shown in the place of the segments, as long as none are known. */
export function NoSegmentsCard({ loading, unreachable, height }: NoSegmentsCardProps) {
  const text = useProgressStyles();
  return (
    <View style={[text.panel, { gap: 4 }, loading && { minHeight: height }]}>
      <Text accessibilityRole="header" style={text.title}>
        {typo('Мышцы по сегментам')}
      </Text>
      <Text style={text.body}>
        {loading ? 'Загрузка сегментов…' : typo(unreachable ? UNREACHABLE : NONE)}
      </Text>
    </View>
  );
}
