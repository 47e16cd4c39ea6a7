import { View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { Text } from '@/foundation/ui/Text';
import type { Measurement } from '@/records/accountRecords';
import { segmentsFailed, segmentsFailure } from '@/session/bodySegmentsStore';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface NoSegmentsCardProps {
  loading: boolean;
  selected: Measurement | undefined;
  /** The height of the card that is expected, so that the page doesn't jump when it comes. */
  height: number;
}

const NONE = 'В замерах нет сегментов. Они есть в PDF-отчёте InBody или вводятся вручную.';

export const UNREACHED = 'Сегменты загрузятся, когда появится связь.';
const REFUSED = 'Не удалось загрузить сегменты. Скоро попробуем ещё раз.';

/** Why a measurement's segments are missing, if they could not be loaded; else empty. */
export const segmentsFailureText = (measurement: Measurement | null | undefined): string =>
  measurement && segmentsFailed(measurement.id)
    ? messageOf(segmentsFailure(measurement.id), REFUSED, UNREACHED)
    : '';

/** Shown in the place of the segments, as long as none are known. */
export function NoSegmentsCard({ loading, selected, height }: NoSegmentsCardProps) {
  const text = useProgressStyles();
  return (
    <View style={[text.panel, { gap: 4 }, loading && { minHeight: height }]}>
      <Text accessibilityRole="header" style={text.title}>
        {typo('Мышцы по сегментам')}
      </Text>
      <Text style={text.body}>
        {loading ? 'Загрузка сегментов…' : typo(segmentsFailureText(selected) || NONE)}
      </Text>
    </View>
  );
}
