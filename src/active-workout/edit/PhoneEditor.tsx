import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { KeyboardAwareScrollView, KeyboardStickyView } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EditedCard } from '@/active-workout/edit/EditedCard';
import { EditStrip } from '@/active-workout/edit/EditOverview';
import { EditActions, EmptyPlate, OfflineNote } from '@/active-workout/edit/EditParts';
import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { CellStepperBar, STEPPER_BAR_HEIGHT } from '@/workout-ui/set/CellStepper';
import { useCellEditing } from '@/workout-ui/set/useCellStepper';

export interface EditorLayoutProps {
  editor: WorkoutEditor;
  onCard: CardActions;
  topBar: ReactNode;
  /** What the top bar has no room for. */
  pageHead: ReactNode;
  toast: ReactNode;
  /** The wide layout tells where sheets open. */
  onSheetColumn: (left: number) => void;
}

/** All exercises under each other. */
export function PhoneEditor(props: EditorLayoutProps) {
  const { editor, onCard, topBar, pageHead, toast } = props;
  const { top, bottom } = useSafeAreaInsets();
  const editing = useCellEditing();
  return (
    <View style={[styles.screen, { paddingTop: top }]}>
      {topBar}
      {!pageHead && (
        <View style={styles.strip}>
          <EditStrip editor={editor} />
        </View>
      )}
      <KeyboardAwareScrollView
        bottomOffset={40 + (editing ? STEPPER_BAR_HEIGHT : 0)}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 96 }]}
      >
        {pageHead}
        {pageHead && <EditStrip editor={editor} />}
        <OfflineNote />
        {editor.views.map(view => (
          <EditedCard key={view.local.id} view={view} editable={editor.canEdit} actions={onCard} />
        ))}
        {editor.views.length === 0 && <EmptyPlate />}
        <EditActions editor={editor} />
      </KeyboardAwareScrollView>
      <KeyboardStickyView>
        <CellStepperBar />
      </KeyboardStickyView>
      {toast}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  strip: { paddingHorizontal: 16, paddingTop: 6, paddingBottom: 10 },
  content: { paddingHorizontal: 16, paddingTop: 4, gap: 12 },
});
