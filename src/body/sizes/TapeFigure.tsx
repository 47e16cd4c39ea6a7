import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { POINTS } from '@/body/sizes/girthPoints';
import { ANATOMY, sexOf } from '@/foundation/figure/anatomy';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { lowerFirst } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';

interface TapeFigureProps {
  /** Ids of girth points; keep the same set while nothing changes. */
  measured: ReadonlySet<string>;
  sex: string | null | undefined;
  figureHeight: number;
}

const NO_FILLS = {};

/** Where the tape goes: solid lines where it went already. */
export const TapeFigure = memo(function TapeFigure({
  measured,
  sex,
  figureHeight,
}: TapeFigureProps) {
  const { colors } = useTheme();
  const figureSex = sexOf(sex);
  const width = Math.round(figureHeight * ANATOMY[figureSex].front.aspect);
  const places = POINTS.filter(({ id, def }) => def || measured.has(id));
  const names = POINTS.filter(({ id }) => measured.has(id)).map(({ label }) => lowerFirst(label));
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={
        names.length > 0 ? `Где мерили: ${names.join(', ')}` : 'Где мерить: талия, ягодицы, бедро'
      }
      style={{ width, height: figureHeight }}
    >
      <BodyFigure
        fills={NO_FILLS}
        idle={colors.figureIdle}
        off={colors.figureOff}
        height={figureHeight}
        sex={figureSex}
        side="front"
      />
      {places.map(({ id, line }) => (
        <View
          key={id}
          style={[
            styles.tape,
            { top: `${line.top}%`, left: `${line.left}%`, width: `${line.width}%` },
            measured.has(id)
              ? { borderColor: colors.now }
              : { borderColor: colors.controlBorder, borderStyle: 'dashed' },
          ]}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  tape: { position: 'absolute', height: 0, borderTopWidth: 2 },
});
