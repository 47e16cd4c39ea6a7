import { StyleSheet, View } from 'react-native';

import { POINTS } from '@/body/sizes/girthPoints';
import { ANATOMY, sexOf } from '@/foundation/figure/anatomy';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { lowerFirst } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { readAsProps } from '@/platform/accessibility';

interface TapeFigureProps {
  /** Ids of girth points. */
  measured: ReadonlySet<string>;
  sex: string | null | undefined;
  figureHeight: number;
}

/** Where the tape goes: solid lines where it went already. */
export function TapeFigure({ measured, sex, figureHeight }: TapeFigureProps) {
  const { colors } = useTheme();
  const figureSex = sexOf(sex);
  const width = Math.round(figureHeight * ANATOMY[figureSex].front.aspect);
  const places = POINTS.filter(({ id, def }) => def || measured.has(id));
  const known = POINTS.filter(({ id }) => measured.has(id));
  const names = known.map(({ label }) => lowerFirst(label)).join(', ');
  return (
    <View
      {...readAsProps(names ? `Где мерили: ${names}` : 'Где мерить: талия, ягодицы, бедро')}
      accessibilityRole="image"
      style={{ width, height: figureHeight }}
    >
      <BodyFigure fills={{}} height={figureHeight} sex={figureSex} side="front" />
      {places.map(({ id, line: [top, left, length] }) => (
        <View
          key={id}
          style={[
            styles.tape,
            { top: `${top}%`, left: `${left}%`, width: `${length}%` },
            measured.has(id)
              ? { borderColor: colors.now }
              : { borderColor: colors.controlBorder, borderStyle: 'dashed' },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tape: { position: 'absolute', height: 0, borderTopWidth: 2 },
});
