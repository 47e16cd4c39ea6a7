import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { workedFills } from '@/foundation/figure/figureFills';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { HeroCard, HeroTag } from '@/home/hero/HeroCard';
import {
  HeroActions,
  HeroFigure,
  HeroHead,
  HeroLine,
  HeroRow,
  HeroTitle,
} from '@/home/hero/HeroParts';
import { readAsProps } from '@/platform/accessibility';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { SetCardModel } from '@/sets/library/setLibrary';
import { ProgramBar } from '@/sets/programs/ProgramBar';
import {
  type Program,
  programFocus,
  programOverline,
  type ProgramPlace,
  programWorkoutMeta,
  placeLine,
} from '@/sets/programs/programs';
import { ProgramWorkoutList } from '@/sets/programs/ProgramWorkoutList';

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
export function NextProgramCard(props: NextProgramCardProps) {
  const { program, place, card, canEdit, busy, onStart, ...sheet } = props;
  const { colors } = useTheme();
  const large = useLargeText();
  const crowded = useIsCrowded();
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
      <View {...readAsProps(focus ? `${spoken}, ${focus}` : spoken)} style={styles.about}>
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
        <HeroActions
          busy={busy}
          onStart={onStart}
          other={crowded ? undefined : 'Другая тренировка программы'}
          onOther={() => setOpen(true)}
        />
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

interface ProgramSheetProps extends Omit<NextProgramCardProps, 'card' | 'busy' | 'onStart'> {
  visible: boolean;
  onClose: () => void;
}

/** The program's other workouts, and the ways out of it. */
function ProgramSheet(props: ProgramSheetProps) {
  const { visible, program, place, canEdit, onClose, onOpenWorkout, onCustom, onSwitch } = props;
  const { ink } = useTheme();
  const leaveFor = (action: () => void) => () => {
    onClose();
    action();
  };
  return (
    <Sheet visible={visible} title={program.name} onClose={onClose}>
      <Text style={[styles.place, tabular, ink.muted]}>{placeLine(place)}</Text>
      <ProgramWorkoutList
        program={program}
        place={place}
        onOpen={template => leaveFor(() => onOpenWorkout(template))()}
      />
      {canEdit && (
        <>
          <Button kind="outlined" label="Своя тренировка" onPress={leaveFor(onCustom)} />
          <Button kind="quiet" label="Сменить программу" onPress={leaveFor(onSwitch)} />
        </>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  about: { gap: 14 },
  place: face('regular', 14),
});
