import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { workedFills } from '@/foundation/figure/figureFills';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { useCrowded } from '@/foundation/useCrowded';
import { HeroButton, HeroCard, HeroTag, HeroTextButton } from '@/home/hero/HeroCard';
import { HeroFigure, HeroHead, HeroLine, HeroRow, HeroTitle } from '@/home/hero/HeroParts';
import { ProgramSheet } from '@/home/hero/ProgramSheet';
import { readAs } from '@/platform/accessibility';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { SetCardModel } from '@/sets/library/setLibrary';
import { ProgramBar } from '@/sets/programs/ProgramBar';
import {
  type Program,
  programFocus,
  programOverline,
  type ProgramPlace,
  programWorkoutMeta,
} from '@/sets/programs/programs';

interface NextProgramCardProps {
  program: Program;
  place: ProgramPlace;
  /** The next workout's, unless the library lacks it. */
  card: SetCardModel | null;
  canEdit: boolean;
  busy: boolean;
  onStart: () => void;
  onOpenWorkout: (template: WorkoutTemplate) => void;
  /** Any workout of the user's own choice. */
  onCustom: () => void;
  onSwitch: () => void;
}

const READ_ONLY = 'Только просмотр: начать тренировку может владелец дневника или тренер.';

/** The next workout of the program that the diary follows. */
export function NextProgramCard({
  program,
  place,
  card,
  canEdit,
  busy,
  onStart,
  ...sheet
}: NextProgramCardProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const crowded = useCrowded();
  const [open, setOpen] = useState(false);
  const workout = program.workouts[place.nextIndex] ?? program.workouts[0];
  if (!workout) return null;

  const focus = programFocus(workout);
  const tag = programOverline(program.name, place.round);
  const spoken = `Следующая тренировка программы ${program.name}: ${workout.name}`;
  const figure = <HeroFigure fills={workedFills(card?.primary ?? [], colors.heroFigureWorked)} />;
  const title = <HeroTitle>{typo(workout.name)}</HeroTitle>;
  const about = (
    <>
      {focus !== '' && <HeroLine>{focus}</HeroLine>}
      {card && <HeroLine>{programWorkoutMeta(workout, card.entries)}</HeroLine>}
    </>
  );

  return (
    <HeroCard>
      <View {...readAs(focus ? `${spoken}, ${focus}` : spoken)} style={styles.about}>
        {large ? (
          <>
            <HeroHead tag={tag} figure={figure} longest={160}>
              {title}
            </HeroHead>
            <ProgramBar tone="hero" place={place} />
            <View>{about}</View>
          </>
        ) : (
          <>
            <HeroTag>{tag}</HeroTag>
            <HeroRow figure={figure}>
              {title}
              {about}
            </HeroRow>
            <ProgramBar tone="hero" place={place} />
          </>
        )}
      </View>
      {canEdit ? (
        <View style={styles.actions}>
          <HeroButton label={busy ? 'Открытие…' : 'Начать'} disabled={busy} onPress={onStart} />
          <HeroTextButton
            label={crowded ? 'Другая тренировка' : 'Другая тренировка программы'}
            onPress={() => setOpen(true)}
          />
        </View>
      ) : (
        <HeroLine>{typo(READ_ONLY)}</HeroLine>
      )}
      <ProgramSheet
        {...sheet}
        visible={open}
        program={program}
        place={place}
        canEdit={canEdit}
        onClose={() => setOpen(false)}
      />
    </HeroCard>
  );
}

const styles = StyleSheet.create({
  about: { gap: 14 },
  actions: { gap: 4, marginBottom: -8 },
});
