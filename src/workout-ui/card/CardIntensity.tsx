import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ExerciseView } from '@/records/workoutTypes';
import { shownIntensity } from '@/training-data/workout/cardTexts';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { IntensityLine, loadTexts } from '@/workout-ui/card/IntensityLine';
import { OneRmSection } from '@/workout-ui/card/OneRmSection';
import type { CardSize } from '@/workout-ui/set/setTable';
import { IntensitySheet } from '@/workout-ui/sheets/IntensitySheet';

interface CardLoadProps {
  view: ExerciseView;
  size: CardSize;
  editable: boolean;
  finished: boolean;
  levelByCoach: boolean;
  /** The set that is being typed in. */
  editedSetId: string | undefined;
  actions: CardActions;
}

/** How heavy the exercise is to be, and has been. */
export function CardIntensity({
  view,
  size,
  editable,
  finished,
  levelByCoach,
  editedSetId,
  actions,
}: CardLoadProps) {
  // The sheet is made when it is first opened, because a workout has many cards.
  const [sheet, setSheet] = useState<'none' | 'open' | 'closed'>('none');
  const open = useCallback(() => setSheet('open'), []);
  const shown = shownIntensity(view);
  const [load, detail] = loadTexts(view, finished);
  const canChoose = editable && !levelByCoach && !view.cardio;
  return (
    <View style={styles.load}>
      <IntensityLine
        {...shown}
        load={load}
        detail={detail}
        onPress={canChoose ? open : undefined}
      />
      {sheet !== 'none' && (
        <IntensitySheet
          view={view}
          visible={sheet === 'open'}
          suggested={shown.suggested ? shown.level : null}
          onClose={() => setSheet('closed')}
          onChoose={level => {
            setSheet('closed');
            actions.setIntensity(view.local.id, level);
          }}
        />
      )}
      {!finished && (
        <OneRmSection
          view={view}
          editable={editable}
          tall={size !== 'phone'}
          editedSetId={editedSetId}
          onOneRm={actions.openOneRm}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ load: { gap: 10, paddingTop: 6, paddingBottom: 4 } });
