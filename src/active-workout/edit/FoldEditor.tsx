import { useRef } from 'react';
import { ScrollView, StyleSheet, View, type ViewInstance } from 'react-native';
import { KeyboardAwareScrollView, KeyboardStickyView } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EditedCard } from '@/active-workout/edit/EditedCard';
import { EditCard } from '@/active-workout/edit/EditOverview';
import { EditActions, EmptyPlate, OfflineNote } from '@/active-workout/edit/EditParts';
import type { EditorLayoutProps } from '@/active-workout/edit/PhoneEditor';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { FoldNav } from '@/navigation/FoldNav';
import { ExerciseList } from '@/workout-ui/card/ExerciseList';
import { CellStepperBar, STEPPER_BAR_HEIGHT } from '@/workout-ui/set/CellStepper';
import { useCellEditing } from '@/workout-ui/set/useCellStepper';
import { CardWidthContext } from '@/workout-ui/set/useTableSize';

const PANE_GAP = 16;
const EDGE = 16;
/**
 * The least width of the card: in a small window the list gets narrower, so that the sets still
 * show their ticks.
 */
const LEAST_CARD = 300;

/** The list of exercises beside the card of the chosen one. */
export function FoldEditor({ editor, onCard, topBar, toast, onSheetColumn }: EditorLayoutProps) {
  const { top } = useSafeAreaInsets();
  const { mode, contentWidth, paneWidth } = useFoldLayout();
  const forBoth = contentWidth - 2 * EDGE - PANE_GAP;
  const listWidth = Math.min(paneWidth(280), forBoth - LEAST_CARD);
  const text = useWorkoutStyles();
  const editing = useCellEditing();
  const rightPane = useRef<ViewInstance>(null);
  const { views, selected, canEdit } = editor;
  const view = views.find(({ local }) => local.id === selected) ?? views[0];
  /** Sheets cover the right pane and half of the gap before it. */
  const measure = () =>
    rightPane.current?.measureInWindow(x => onSheetColumn(Math.max(0, x - PANE_GAP / 2)));

  return (
    <>
      <View style={styles.screen}>
        {mode === 'foldLandscape' && <FoldNav current="workout" placement="rail" />}
        <View style={[styles.content, { paddingTop: top }]}>
          {topBar}
          <View style={styles.panes}>
            <ScrollView
              style={[styles.left, { width: listWidth }]}
              contentContainerStyle={styles.column}
            >
              <EditCard editor={editor} />
              <OfflineNote />
              {views.length > 0 && (
                <>
                  <Text accessibilityRole="header" style={[text.overline, styles.title]}>
                    Упражнения
                  </Text>
                  <ExerciseList
                    finished
                    views={views}
                    currentId={null}
                    selectedId={view?.local.id ?? null}
                    onSelect={editor.select}
                  />
                </>
              )}
              <EditActions editor={editor} />
            </ScrollView>
            <View ref={rightPane} onLayout={measure} style={styles.right}>
              <KeyboardAwareScrollView
                bottomOffset={40 + (editing ? STEPPER_BAR_HEIGHT : 0)}
                keyboardShouldPersistTaps="handled"
                contentContainerStyle={styles.column}
              >
                {view ? (
                  <CardWidthContext value={forBoth - listWidth}>
                    <EditedCard
                      key={view.local.id}
                      view={view}
                      size="foldLandscape"
                      editable={canEdit}
                      actions={onCard}
                    />
                  </CardWidthContext>
                ) : (
                  <EmptyPlate />
                )}
              </KeyboardAwareScrollView>
              <KeyboardStickyView>
                <CellStepperBar />
              </KeyboardStickyView>
              {toast}
            </View>
          </View>
        </View>
      </View>
      {mode === 'foldPortrait' && <FoldNav current="workout" />}
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, flexDirection: 'row' },
  content: { flex: 1 },
  panes: { flex: 1, flexDirection: 'row', gap: PANE_GAP, paddingHorizontal: EDGE },
  left: { flexGrow: 0, flexShrink: 0 },
  right: { flex: 1, minWidth: 0 },
  column: { paddingBottom: 24, gap: 12 },
  title: { lineHeight: 16, paddingTop: 8 },
});
