import { StyleSheet, View } from 'react-native';

import { FatLayerFigure } from '@/body/segments/figure/FatLayerFigure';
import { SegmentFigure } from '@/body/segments/figure/SegmentFigure';
import { Legend } from '@/body/segments/Legend';
import { figureLegend, normTops, spokenFigure } from '@/body/segments/screen/figureTexts';
import { SegmentCells } from '@/body/segments/screen/SegmentCells';
import type { Readings, ShownSegments } from '@/body/segments/screen/useShownSegments';
import { bySegment } from '@/body/segments/segmentNorms';
import { useTheme } from '@/foundation/theme/useTheme';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useBodySex } from '@/session/useBodySex';
import { segmentItem, visceralColor } from '@/training-data/bodyNorms';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** The body with its muscle or fat, and what each segment weighs. */
export function FigureCard({ shown }: { shown: ShownSegments }) {
  const text = useProgressStyles();
  const sex = useBodySex();
  const { isWide } = useFoldLayout();
  const { segments, tones } = shown;
  const height = isWide ? 270 : 260;
  return (
    <View style={[text.card, text.filled, styles.card]}>
      {segments ? (
        <KnownFigure shown={shown} segments={segments} height={height} />
      ) : (
        <SegmentFigure
          sex={sex}
          height={height}
          tones={tones}
          accessibilityLabel="Фигура без сегментов"
        />
      )}
      {segments && <SegmentCells shown={shown} segments={segments} />}
    </View>
  );
}

interface KnownFigureProps {
  shown: ShownSegments;
  segments: Readings;
  height: number;
}

function KnownFigure({ shown, segments, height }: KnownFigureProps) {
  const theme = useTheme();
  const { colors } = theme;
  const sex = useBodySex();
  const { tissue, measurement, norms, tones, cuts } = shown;
  const { normTop, normLine } = normTops(cuts);
  const level = tissue === 'fat' ? measurement?.visceral_fat_level : null;
  const visceral = level == null ? null : { level, color: visceralColor(level, colors) };
  const facts = { segments, norms, tissue, normLine, visceral };
  const legend = <Legend entries={figureLegend(facts, theme)} />;

  if (tissue === 'muscle') {
    return (
      <>
        <SegmentFigure
          sex={sex}
          height={height}
          tones={tones}
          accessibilityLabel={spokenFigure(facts)}
        />
        {legend}
      </>
    );
  }
  const layers = bySegment(key => ({
    pct: segmentItem(segments, tissue, key)?.percent_of_standard ?? null,
    color: tones[key],
  }));
  return (
    <>
      <CardHead title="Жир по сегментам" note="толщина — к норме" />
      <FatLayerFigure
        sex={sex}
        height={280}
        layers={layers}
        normTop={normTop}
        tile={colors.panel}
        visceral={visceral}
        accessibilityLabel={spokenFigure(facts)}
      />
      {legend}
    </>
  );
}

const styles = StyleSheet.create({ card: { gap: 14 } });
