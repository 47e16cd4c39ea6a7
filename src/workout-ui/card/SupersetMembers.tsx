import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { ExerciseView, LocalWorkoutExercise, SupersetGroup } from '@/records/workoutTypes';
import { isStrength, shownIntensity, zoneFor } from '@/training-data/workout/cardTexts';
import { oneRmResultText } from '@/training-data/workout/exerciseView';
import { memberLabel } from '@/training-data/workout/supersets';
import { CardTitle } from '@/workout-ui/card/CardHeader';
import { ReplacedTag } from '@/workout-ui/card/ReplacedTag';
import { Liftable } from '@/workout-ui/lift/Liftable';
import type { GetLiftGesture } from '@/workout-ui/lift/reorderTypes';
import { useValueWhenIdle } from '@/workout-ui/useValueWhenIdle';

interface SupersetMembersProps {
  superset: SupersetGroup;
  views: readonly ExerciseView[];
  lift?: GetLiftGesture;
  replacedOf?: (entryId: string) => string | null | undefined;
  onTechnique?: (entryId: string) => void;
}

/** The exercises of a superset, held together by a bracket. */
export function SupersetMembers({
  superset,
  views,
  lift,
  replacedOf,
  onTechnique,
}: SupersetMembersProps) {
  return (
    <View style={styles.list}>
      <Bracket />
      <View style={styles.members}>
        {superset.members.map(member => {
          const view = views.find(({ local }) => local.id === member.id);
          return (
            <Liftable key={member.id} gesture={lift?.(member.id, { inner: true })}>
              <Member
                member={member}
                label={memberLabel(superset, member.id)}
                view={view}
                replaced={replacedOf?.(member.id)}
                onTechnique={
                  onTechnique && view?.exercise ? () => onTechnique(member.id) : undefined
                }
              />
            </Liftable>
          );
        })}
      </View>
    </View>
  );
}

/** A line that embraces the rows to its right. */
export function Bracket({ style }: { style?: StyleProp<ViewStyle> }) {
  const { colors } = useTheme();
  return <View style={[styles.bracket, { borderColor: colors.faint }, style]} />;
}

interface MemberProps {
  member: LocalWorkoutExercise;
  label: string;
  view: ExerciseView | undefined;
  replaced: string | null | undefined;
  onTechnique?: () => void;
}

function Member({ member, label, view, replaced, onTechnique }: MemberProps) {
  const { colors, ink, radius } = useTheme();
  const name = view?.exercise?.name ?? 'Упражнение';
  // Delayed, because the record comes with a tick and moves the sets down.
  const records = useValueWhenIdle(view?.rows.filter(row => row.isRecord));
  const record = view && records && oneRmResultText({ ...view, rows: records });
  const zone = view && isStrength(view) ? zoneFor(view, shownIntensity(view).level) : null;
  const percent = zone && `${zone[0]}–${zone[1]}%`;
  const spoken = [`${label} ${name}`, record && `, ${record}`, onTechnique && ': техника'];
  const more = [replaced && `Вместо: ${replaced}`, member.note, percent && `${percent} от 1ПМ`];
  return (
    <Pressable
      accessibilityRole={onTechnique ? 'button' : 'text'}
      accessibilityLabel={spoken.filter(Boolean).join('')}
      accessibilityHint={more.filter(Boolean).join('. ') || undefined}
      disabled={!onTechnique}
      onPress={onTechnique}
      style={styles.member}
    >
      <View style={[styles.badge, { borderRadius: radius.sm, backgroundColor: colors.panelSoft }]}>
        <Text maxFontSizeMultiplier={1.3} style={[styles.label, ink.text]}>
          {label}
        </Text>
      </View>
      <View style={styles.words}>
        <CardTitle name={name} size={16} linked={Boolean(onTechnique)} />
        {record && <Text style={[styles.record, ink.text]}>{record}</Text>}
        {replaced ? <ReplacedTag name={replaced} /> : null}
        {member.note ? <Text style={[styles.note, ink.muted]}>{typo(member.note)}</Text> : null}
      </View>
      {percent && <Text style={[styles.zone, tabular, ink.muted]}>{percent}</Text>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { flexDirection: 'row', gap: 8, paddingBottom: 4 },
  bracket: {
    width: 6,
    marginVertical: 8,
    borderWidth: 1.5,
    borderRightWidth: 0,
    borderTopLeftRadius: 6,
    borderBottomLeftRadius: 6,
  },
  members: { flex: 1 },
  member: { ...inRow, minHeight: 44, paddingVertical: 4, gap: 10 },
  badge: { ...centred, minWidth: 32, height: 28 },
  label: face('heavy', 13),
  words: { flex: 1, gap: 1 },
  record: face('bold', 13),
  note: face('regular', 14),
  zone: face('semibold', 13),
});
