import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsOwnDiary } from '@/session/useDiaries';
import { ProgramBar } from '@/sets/programs/ProgramBar';
import { placeLine, type ProgramPlace } from '@/sets/programs/programs';
import { programLabels } from '@/sets/programs/programTexts';

interface MyPlaceProps {
  place: ProgramPlace;
  /** Absent where the program can't be left. */
  onLeave?: () => void;
}

/** How far the diary has come in the program that it follows. */
export function MyPlace({ place, onLeave }: MyPlaceProps) {
  const { colors, ink } = useTheme();
  const { mine } = programLabels(useIsOwnDiary());
  return (
    <Panel style={styles.panel}>
      <View style={styles.line}>
        <Text style={[styles.mine, ink.text]}>{mine}</Text>
        <Text style={[styles.done, tabular, ink.muted]}>{placeLine(place)}</Text>
      </View>
      <ProgramBar place={place} />
      {onLeave && (
        <Button
          kind="quiet"
          size="small"
          label="Больше не следовать"
          spoken="Больше не следовать программе"
          ink={colors.muted}
          style={styles.leave}
          onPress={onLeave}
        />
      )}
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 12 },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  mine: face('bold', 15),
  done: face('regular', 14),
  leave: { alignSelf: 'flex-start', marginVertical: -8 },
});
