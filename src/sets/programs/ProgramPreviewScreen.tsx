import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTheme } from '@/foundation/theme/useTheme';
import { BackHeader } from '@/foundation/ui/BackHeader';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { KnownSets } from '@/sets/KnownSets';
import { ProgramPreview } from '@/sets/programs/ProgramPreview';
import type { Program } from '@/sets/programs/programs';
import type { SetsData } from '@/sets/useSetsData';

interface ProgramPreviewScreenProps {
  program: Program;
  data: SetsData;
  onBack: () => void;
  onOpenWorkout: (template: WorkoutTemplate) => void;
  backLabel?: string;
}

/** A program on a phone. */
export function ProgramPreviewScreen({
  program,
  data,
  onBack,
  onOpenWorkout,
  backLabel,
}: ProgramPreviewScreenProps) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.screen,
        { backgroundColor: colors.background, paddingTop: top, paddingBottom: bottom },
      ]}
    >
      <BackHeader title="" backLabel={backLabel} onBack={onBack} />
      <KnownSets>
        <ProgramPreview program={program} data={data} onOpenWorkout={onOpenWorkout} />
      </KnownSets>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
