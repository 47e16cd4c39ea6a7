import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { LibrarySelection } from '@/sets/library/librarySelection';
import type { SetCardModel } from '@/sets/library/setLibrary';
import { SetPreview } from '@/sets/preview/SetPreview';
import { ProgramPreview } from '@/sets/programs/ProgramPreview';
import type { Program } from '@/sets/programs/programs';
import type { SetsData } from '@/sets/useSetsData';
import type { SetsRouteParams } from '@/sets/useSetsParams';

interface SelectionPaneProps {
  selection: LibrarySelection | null;
  /** The program that is selected, or of which a workout is. */
  program: Program | null;
  cards: readonly SetCardModel[];
  data: SetsData;
  params: Pick<SetsRouteParams, 'entry' | 'day'>;
  onOpenWorkout: (template: WorkoutTemplate) => void;
}

/** The right pane of a wide screen. */
export function SelectionPane({
  selection,
  program,
  cards,
  data,
  params,
  onOpenWorkout,
}: SelectionPaneProps) {
  const { colors } = useTheme();
  if (selection?.kind === 'program' && program) {
    return (
      <ProgramPreview
        key={program.id}
        program={program}
        data={data}
        onOpenWorkout={onOpenWorkout}
      />
    );
  }
  const card = cards.find(({ template }) => template.id === selection?.id);
  if (card) {
    return (
      <SetPreview
        card={card}
        data={data}
        {...params}
        onOpenWorkout={selection?.kind === 'workout' ? onOpenWorkout : undefined}
      />
    );
  }
  return (
    <View style={styles.empty}>
      <Text style={[styles.words, { color: colors.muted }]}>Выберите набор слева.</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  words: face('regular', 15),
});
