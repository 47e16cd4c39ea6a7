/*
 * Provides the scrolling area of both editor layouts and the card placed in it. The stepper bar
 * sits outside the scroll view and sticks to the keyboard, while the scroll view moves the focused
 * field clear of both.
 */
import { memo, type PropsWithChildren } from 'react';
import type { ViewStyle } from 'react-native';
import { KeyboardAwareScrollView, KeyboardStickyView } from 'react-native-keyboard-controller';

import type { ExerciseView } from '@/records/workoutTypes';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { EntryCard } from '@/workout-ui/card/EntryCard';
import { propsComparator } from '@/workout-ui/propsComparator';
import { CellStepperBar, STEPPER_BAR_HEIGHT } from '@/workout-ui/set/CellStepper';
import type { CardSize } from '@/workout-ui/set/setTable';
import { useCellEditing } from '@/workout-ui/set/useCellStepper';

/** Scrolls the cards, and keeps the field that is typed in above the keyboard. */
export function EditorScrollArea({ style, children }: PropsWithChildren<{ style: ViewStyle[] }>) {
  // The bar takes up room above the keyboard during cell editing, so its height is added to the
  // usual offset of 40; otherwise it would cover the field being typed in.
  const editing = useCellEditing();
  return (
    <>
      <KeyboardAwareScrollView
        bottomOffset={40 + (editing ? STEPPER_BAR_HEIGHT : 0)}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={style}
      >
        {children}
      </KeyboardAwareScrollView>
      <KeyboardStickyView>
        <CellStepperBar />
      </KeyboardStickyView>
    </>
  );
}

interface EditedCardProps {
  view: ExerciseView;
  size?: CardSize;
  editable: boolean;
  actions: CardActions;
}

/** An exercise of a finished workout; only a change of its own reaches it. */
export const EditedCard = memo(function EditedCard(props: EditedCardProps) {
  // The two flags follow the spread, so props can't override them.
  return <EntryCard {...props} finished ghost />;
}, propsComparator('view'));
