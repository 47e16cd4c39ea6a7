/*
 * Stacks the whole workout in one scrolling column, with the totals either fixed under the top bar
 * or scrolling along with the cards. The choice falls once per render, so the strip appears in
 * exactly one of the two places.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EditedCard, EditorScrollArea } from '@/active-workout/edit/EditorScrollArea';
import { EditFooter, EmptyWorkoutNote, OfflineNote } from '@/active-workout/edit/EditParts';
import { TotalsStrip } from '@/active-workout/edit/EditTotals';
import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import type { TwoPanesProps } from '@/active-workout/TwoPanes';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { CardActions } from '@/workout-ui/card/cardActions';

/**
 * Shared by both layouts so that a caller can swap one for the other. Each takes what it needs:
 * the phone leaves panes aside, and the two-pane editor leaves pageHead aside.
 */
export interface EditorLayoutProps {
  editor: WorkoutEditor;
  onCard: CardActions;
  topBar: ReactNode;
  /** What the top bar has no room for. */
  pageHead: ReactNode;
  toast: ReactNode;
  panes: TwoPanesProps['panes'];
}

/** All exercises under each other. */
export function PhoneEditor(props: EditorLayoutProps) {
  const { editor, onCard, topBar, pageHead, toast } = props;
  // The insets are applied by hand: the top one pads the screen, and the bottom one is added to 96
  // in the scrolled content. An inset of 34 gives 130, so the footer can scroll well above the
  // lower edge.
  const { top, bottom } = useSafeAreaInsets();
  // On a phone on its side it would cover what is typed in above the keyboard.
  const stripInPage = useFoldLayout().isLow || Boolean(pageHead);
  return (
    <View style={[styles.screen, { paddingTop: top }]}>
      {topBar}
      {!stripInPage && (
        <View style={styles.strip}>
          <TotalsStrip editor={editor} />
        </View>
      )}
      <EditorScrollArea style={[styles.content, { paddingBottom: bottom + 96 }]}>
        {pageHead}
        {stripInPage && <TotalsStrip editor={editor} />}
        <OfflineNote />
        {editor.views.map(view => (
          <EditedCard key={view.local.id} view={view} editable={editor.canEdit} actions={onCard} />
        ))}
        {editor.views.length === 0 && <EmptyWorkoutNote />}
        <EditFooter editor={editor} />
      </EditorScrollArea>
      {toast}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  strip: { paddingHorizontal: 16, paddingTop: 6, paddingBottom: 10 },
  content: { paddingHorizontal: 16, paddingTop: 4, gap: 12 },
});
