import { StyleSheet, View } from 'react-native';

import { FatLayerFigure } from '@/body/segments/figure/FatLayerFigure';
import { SegmentFigure } from '@/body/segments/figure/SegmentFigure';
import { Legend } from '@/body/segments/Legend';
import { figureLegend, fatNormLimits, figureSpoken } from '@/body/segments/screen/figureTexts';
import { SegmentCells } from '@/body/segments/screen/SegmentCells';
import type { ShownSegments } from '@/body/segments/screen/useShownSegments';
import { bySegment } from '@/body/segments/segmentVerdicts';
import { round } from '@/foundation/language/round';
import { useTheme } from '@/foundation/theme/useTheme';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useBodySex } from '@/session/useBodySex';
import { segmentItem, visceralColor } from '@/training-data/bodyNorms';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** The body with its muscle or fat, and what each segment weighs. */
export function FigureCard({ shown }: { shown: ShownSegments }) {
  const theme = useTheme();
  const { colors } = theme;
  const text = useProgressStyles();
  const sex = useBodySex();
  const { isWide } = useFoldLayout();
  const { tissue, segments, measurement, norms, tones, cuts } = shown;
  const { normTop, normLine } = fatNormLimits(cuts);
  const level = tissue === 'fat' ? measurement?.visceral_fat_level : null;
  const visceral = level == null ? null : { level, color: visceralColor(round(level, 0), colors) };
  const facts = segments && { segments, norms, tissue, normLine, visceral };
  const spoken = facts ? figureSpoken(facts) : 'Фигура без сегментов';
  return (
    <View style={[text.card, text.filled, styles.card]}>
      {segments && tissue === 'fat' ? (
        <>
          <CardHead title="Жир по сегментам" note="толщина — к норме" />
          <FatLayerFigure
            sex={sex}
            height={280}
            layers={bySegment(key => ({
              pct: segmentItem(segments, tissue, key)?.percent_of_standard ?? null,
              color: tones[key],
            }))}
            normTop={normTop}
            tile={colors.panel}
            visceral={visceral}
            accessibilityLabel={spoken}
          />
        </>
      ) : (
        <SegmentFigure
          sex={sex}
          height={isWide ? 270 : 260}
          tones={tones}
          accessibilityLabel={spoken}
        />
      )}
      {facts && <Legend entries={figureLegend(facts, theme)} />}
      {segments && <SegmentCells shown={shown} segments={segments} />}
    </View>
  );
}

const styles = StyleSheet.create({ card: { gap: 14 } });
