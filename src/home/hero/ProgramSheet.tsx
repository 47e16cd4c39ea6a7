import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { placeLine, type Program, type ProgramPlace } from '@/sets/programs/programs';
import { ProgramWorkoutList } from '@/sets/programs/ProgramWorkoutList';

interface ProgramSheetProps {
  visible: boolean;
  program: Program;
  place: ProgramPlace;
  canEdit: boolean;
  onClose: () => void;
  onOpenWorkout: (template: WorkoutTemplate) => void;
  onCustom: () => void;
  onSwitch: () => void;
}

/** The program's other workouts, and the ways out of it. */
export function ProgramSheet({
  visible,
  program,
  place,
  canEdit,
  onClose,
  onOpenWorkout,
  onCustom,
  onSwitch,
}: ProgramSheetProps) {
  const { colors } = useTheme();
  const leaveFor = (action: () => void) => () => {
    onClose();
    action();
  };
  return (
    <Sheet visible={visible} title={program.name} onClose={onClose}>
      <Text style={[styles.place, tabular, { color: colors.muted }]}>{placeLine(place)}</Text>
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

const styles = StyleSheet.create({ place: face('regular', 14) });
