import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';

/** Tells that the plan comes from a coach and can't be changed. */
export function CoachTag() {
  const { colors, ink, radius } = useTheme();
  return (
    <View style={[styles.tag, { backgroundColor: colors.panelSoft, borderRadius: radius.sm }]}>
      <Text style={[styles.tagText, ink.muted]}>от тренера · цели и название задал тренер</Text>
    </View>
  );
}

export function CoachNote({ editor }: { editor: PlanEditor }) {
  const { ink } = useTheme();
  const note = useStore(editor.store, ({ held, plan }) => held?.coach_note || plan.coachNote);
  if (!note) return null;
  return (
    <Panel style={styles.note}>
      <Text style={[styles.caption, ink.muted]}>Комментарий тренера</Text>
      <Text selectable style={[styles.words, ink.text]}>
        {note}
      </Text>
    </Panel>
  );
}

const styles = StyleSheet.create({
  tag: { alignSelf: 'flex-start', paddingHorizontal: 10, paddingVertical: 5 },
  tagText: face('semibold', 13),
  note: { gap: 4 },
  caption: face('semibold', 13),
  words: face('regular', 15, 22),
});
