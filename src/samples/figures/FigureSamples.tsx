/*
 * Draws the body figure under different fills, and then the smaller figures of exercises, a
 * workout and a set. Fills are maps from a muscle to a colour; two of them are computed before the
 * markup, one muscle by muscle and the other from groups with a level. The sex comes from the
 * session and the colours from the theme, so the samples follow both.
 */
import { View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import {
  type FigureFills,
  loadFills,
  readinessColor,
  workedFills,
} from '@/foundation/figure/figureFills';
import { useTheme } from '@/foundation/theme/useTheme';
import { WorkedFigure } from '@/home/WorkedFigure';
import { CATALOG } from '@/samples/figures/sampleDiary';
import { Sample, Samples } from '@/samples/figures/Samples';
import { useBodySex } from '@/session/useBodySex';
import { SetFigure } from '@/sets/SetKit';
import { ExerciseFigure } from '@/workout-ui/ExerciseFigure';

/**
 * Values are the names that readinessColor understands. Chest and lats are both 'loaded' and so
 * get the same colour.
 */
const READINESS = { chest: 'loaded', triceps: 'almost', quads: 'ready', lats: 'loaded' };

export function FigureSamples() {
  const { colors, radius } = useTheme();
  const sex = useBodySex();
  // Common to the figures on the page background. The one on the hero panel leaves it out and
  // takes the hero colours for idle and off instead.
  const page = { sex, idle: colors.figureIdle, off: colors.figureOff };
  // Turns each pair into a muscle and its colour: ['triceps', 'almost'] becomes ['triceps',
  // readinessColor('almost', colors)], and the pairs are joined into one object again.
  const readiness: FigureFills = Object.fromEntries(
    Object.entries(READINESS).map(([muscle, value]) => [muscle, readinessColor(value, colors)]),
  );
  // Here a level lists its muscles, two for each of light, medium and heavy. No muscle is in two
  // groups, so the levels never compete for one fill.
  const loads = loadFills(
    [
      { groups: ['quads', 'calves'], level: 'light' },
      { groups: ['chest', 'front_delts'], level: 'medium' },
      { groups: ['biceps', 'forearms'], level: 'heavy' },
    ],
    colors,
  );
  // Catalogue samples are keyed by id and not by the muscle in their caption, because three
  // exercises there have 'chest' as the primary one. In the outlined sample both chest and quads
  // are filled, but chest alone has an outline.
  return (
    <>
      <Samples title="Фигуры">
        <Sample name="без нагрузки">
          <BodyFigure {...page} fills={{}} height={150} />
        </Sample>
        <Sample name="нагрузка">
          <BodyFigure {...page} fills={loads} height={150} accessibilityLabel="Нагрузка" />
        </Sample>
        <Sample name="готовность">
          <BodyFigure {...page} fills={readiness} height={150} />
        </Sample>
        <Sample name="обводка">
          <BodyFigure
            {...page}
            fills={workedFills(['chest', 'quads'], colors.figureWorked)}
            outlines={{ chest: colors.record }}
            height={150}
          />
        </Sample>
        <Sample name="кардио">
          <BodyFigure {...page} fills={{ cardio: colors.muscleTarget }} height={100} />
        </Sample>
        <Sample name="главная">
          <View style={{ padding: 16, borderRadius: radius.lg, backgroundColor: colors.hero }}>
            <BodyFigure
              fills={{ lats: colors.heroLoadHeavy, quads: colors.heroLoadAlmost }}
              sex={sex}
              idle={colors.heroFigureIdle}
              off={colors.heroFigureIdle}
              glow={colors.heroButton}
              glowOpacity={0.4}
              height={120}
            />
          </View>
        </Sample>
      </Samples>
      <Samples title="Упражнения и тренировки">
        {CATALOG.map(exercise => (
          <Sample key={exercise.id} name={exercise.primary_muscle}>
            <ExerciseFigure exercise={exercise} height={72} />
          </Sample>
        ))}
        <Sample name="тренировка">
          <WorkedFigure glance={null} height={72} />
        </Sample>
        <Sample name="набор">
          <SetFigure
            primary={['chest', 'quads']}
            secondary={['triceps', 'glutes']}
            recovering={['abs']}
            height={72}
          />
        </Sample>
      </Samples>
    </>
  );
}
