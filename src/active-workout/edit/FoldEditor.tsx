/*
 * Lays out the editor for a wide screen: totals, exercise list and footer in one pane, a single
 * card in the other. Choosing a row calls the editor's select, the editor's selected id comes back
 * on the next render, and the card follows it. The selection therefore lives in the editor, not
 * here.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { EditedCard, EditorScrollArea } from '@/active-workout/edit/EditorScrollArea';
import { EditFooter, EmptyWorkoutNote, OfflineNote } from '@/active-workout/edit/EditParts';
import { TotalsCard } from '@/active-workout/edit/EditTotals';
import type { EditorLayoutProps } from '@/active-workout/edit/PhoneEditor';
import { TwoPanes } from '@/active-workout/TwoPanes';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { FoldNav } from '@/navigation/FoldNav';
import { ExerciseList } from '@/workout-ui/card/ExerciseList';

/** The list of exercises beside the card of the chosen one. */
export function FoldEditor({ editor, onCard, topBar, toast, panes }: EditorLayoutProps) {
  // The navigation bar is added in the portrait fold mode alone.
  const { mode } = useFoldLayout();
  const text = useWorkoutStyles();
  const { views, selected, canEdit } = editor;
  // Falls back to the first exercise when the selected id is absent, for instance before a choice
  // or after that exercise is gone. With no exercises at all it is undefined, and the empty note
  // takes the card's place. The list highlights this same view, so both panes agree. Its id is
  // also the card's key, so another choice mounts a fresh card instead of passing on the old one's
  // state.
  const view = views.find(({ local }) => local.id === selected) ?? views[0];
  return (
    <>
      <TwoPanes
        panes={panes}
        topBar={topBar}
        list={
          <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.column}>
            <TotalsCard editor={editor} />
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
            <EditFooter editor={editor} />
          </ScrollView>
        }
        card={
          <>
            <EditorScrollArea style={[styles.column]}>
              {view ? (
                <EditedCard
                  key={view.local.id}
                  view={view}
                  size="foldLandscape"
                  editable={canEdit}
                  actions={onCard}
                />
              ) : (
                <EmptyWorkoutNote />
              )}
            </EditorScrollArea>
            {toast}
          </>
        }
        cardStyle={{ marginRight: panes.edge }}
      />
      {mode === 'foldPortrait' && <FoldNav current="workout" />}
    </>
  );
}

/**
 * The column style serves both panes, which keeps their spacing equal.
 */
const styles = StyleSheet.create({
  column: { paddingBottom: 24, gap: 12 },
  title: { lineHeight: 16, paddingTop: 8 },
});
