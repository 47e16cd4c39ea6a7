import { View } from 'react-native';

import { BodyFigure } from '@/body/BodyFigure';
import { ExerciseFigure } from '@/body/ExerciseFigure';
import { type FigureFills, loadFills, readinessColor, workedFills } from '@/body/figureFills';
import { CATALOG } from '@/body/showcase/sampleDiary';
import { Sample, Samples } from '@/body/showcase/Samples';
import { useBodySex } from '@/body/useBodySex';
import { WorkedFigure } from '@/body/WorkedFigure';
import { useTheme } from '@/foundation/useTheme';
import { SetFigure } from '@/sets/SetKit';

const READINESS = { chest: 'loaded', triceps: 'almost', quads: 'ready', lats: 'loaded' };

export function FigureSamples() {
  const { colors, radius } = useTheme();
  const sex = useBodySex();
  const page = { sex, idle: colors.figureIdle, off: colors.figureOff };
  const readiness: FigureFills = Object.fromEntries(
    Object.entries(READINESS).map(([muscle, value]) => [muscle, readinessColor(value, colors)]),
  );
  const loads = loadFills(
    [
      { groups: ['quads', 'calves'], level: 'light' },
      { groups: ['chest', 'front_delts'], level: 'medium' },
      { groups: ['biceps', 'forearms'], level: 'heavy' },
    ],
    colors,
  );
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
