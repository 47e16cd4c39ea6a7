import { useLocalSearchParams } from 'expo-router';
import { useDeferredValue, useLayoutEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { AthletesTabScreen } from '@/coach/list/AthletesTabScreen';
import { changeAthletesView } from '@/coach/list/athletesViewStore';
import { coachPanes } from '@/coach/list/coachPanes';
import { typo } from '@/foundation/language/russian';
import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useCoachedProfiles, useDiariesComing } from '@/session/useDiaries';

/** The section of a coach; a wide window keeps the place beside the list for an athlete. */
export function AthletesTab() {
  // Deferred, so that the tap is answered first and the section drawn in pieces afterwards.
  return useDeferredValue(true, false) && <Section />;
}

function Section() {
  const { colors } = useTheme();
  const text = useWorkoutStyles();
  const { width, height } = useWindowDimensions();
  const hasAthletes = useCoachedProfiles().length > 0;
  // Drawn over the whole window first, the list would jump.
  const isComing = useDiariesComing();
  const panes = hasAthletes || isComing ? coachPanes(width, height) : undefined;

  // What the address asks for counts only when the section opens: later the coach's own choice
  // stays.
  const [{ filter, add }] = useState(useLocalSearchParams<{ filter?: string; add?: string }>());
  useLayoutEffect(() => {
    if (filter === 'check' || filter === 'noPlan') changeAthletesView({ filter });
  }, [filter]);
  return (
    <View style={styles.panes}>
      <View
        style={
          panes
            ? [styles.pane, { width: panes.listWidth, borderRightColor: colors.border }]
            : styles.whole
        }
      >
        <AthletesTabScreen
          pane={panes !== undefined}
          adding={add === 'new' || add === 'code' ? add : null}
        />
      </View>
      {panes && (
        <View style={styles.empty}>
          {hasAthletes && (
            <Text style={[text.muted, styles.centred]}>
              {typo('Выберите спортсмена, чтобы открыть дневник')}
            </Text>
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panes: { flex: 1, flexDirection: 'row' },
  whole: { flex: 1 },
  pane: { borderRightWidth: 1 },
  empty: { ...centred, flex: 1, padding: 24 },
  centred: { textAlign: 'center' },
});
