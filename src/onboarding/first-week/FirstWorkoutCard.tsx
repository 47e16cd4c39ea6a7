import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { workedFills } from '@/foundation/figure/figureFills';
import { usesWeight } from '@/foundation/language/exerciseWords';
import { exercisesWord, typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { useFixedRestS } from '@/foundation/settings/useAppSettings';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Overline } from '@/foundation/ui/Overline';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { WeekSource } from '@/onboarding/first-week/weekSource';
import { whenLabel } from '@/onboarding/first-week/weekStripDays';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { useBodySex } from '@/session/useBodySex';
import { cardMeta, setCard } from '@/sets/library/setLibrary';
import { type PreviewRow, previewRows } from '@/sets/preview/previewRows';
import { BUILTIN_NEEDS } from '@/training-data/goals/firstWeek';

const SHOWN = 3;
const NO_LIMIT = { equipment: null, experience: null };

interface FirstWorkoutCardProps {
  template: WorkoutTemplate;
  day: string;
  today: Date;
  source: WeekSource;
}

/** What the first workout of the week will be. */
export function FirstWorkoutCard({ template, day, today, source }: FirstWorkoutCardProps) {
  const { ink } = useTheme();
  const fixedRest = useFixedRestS();
  const card = setCard(template, source.bySlug, NO_LIMIT, source.oneRms);
  const rows = previewRows(card.entries, source.oneRms, [], fixedRest);
  const isKnown = rows.every(row => row.exercise !== null);
  const weights = weightsLine(template, rows);
  return (
    <Panel style={styles.card}>
      <View style={styles.head}>
        <View style={styles.words}>
          <Overline numberOfLines={0}>{whenLabel(day, today)}</Overline>
          <Text maxFontSizeMultiplier={1.6} style={[styles.name, ink.text]}>
            {typo(template.name)}
          </Text>
          <Text style={[styles.meta, ink.muted]}>{cardMeta(card)}</Text>
        </View>
        {isKnown && card.primary.length > 0 && <Worked muscles={card.primary} />}
      </View>
      {isKnown ? (
        <Exercises rows={rows} />
      ) : (
        <Text style={[styles.text, ink.text]}>{typo(template.focus)}</Text>
      )}
      {weights && <Text style={[styles.foot, ink.muted]}>{typo(weights)}</Text>}
    </Panel>
  );
}

/** Where the weights come from; null for a workout without any. */
function weightsLine({ id }: WorkoutTemplate, rows: readonly PreviewRow[]): string | null {
  if (rows.some(row => row.fromOneRm)) {
    return 'Вес рассчитан по вашим максимумам. Его можно изменить.';
  }
  const mayHaveWeights = BUILTIN_NEEDS[id]?.some(need => need !== 'pullup') ?? true;
  const hasWeights = rows.some(({ exercise }) =>
    exercise ? usesWeight(exercise.kind) : mayHaveWeights,
  );
  return hasWeights ? 'Укажите вес в первом подходе.' : null;
}

function Worked({ muscles }: { muscles: readonly string[] }) {
  const { colors } = useTheme();
  const sex = useBodySex();
  return (
    <BodyFigure
      fills={workedFills(muscles, colors.figureWorked)}
      sex={sex}
      height={64}
      gap={3}
      accessibilityLabel="Нагрузка первой тренировки"
    />
  );
}

function Exercises({ rows }: { rows: readonly PreviewRow[] }) {
  const { ink } = useTheme();
  const large = useLargeText();
  const enlarged = useTextScale() > 1;
  const more = rows.length - SHOWN;
  return (
    <View style={styles.rows}>
      {rows.slice(0, SHOWN).map(row => (
        <View key={row.index} style={[styles.row, large && styles.stacked]}>
          <Text numberOfLines={enlarged ? undefined : 1} style={[styles.exercise, ink.text]}>
            {typo(row.name)}
          </Text>
          <Text style={[styles.text, styles.scheme, tabular, ink.muted]}>
            {row.scheme.split(' · ', 1)}
          </Text>
        </View>
      ))}
      {more > 0 && <Text style={[styles.text, ink.muted]}>{`ещё ${exercisesWord(more)}`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, gap: 12 },
  head: { ...inRow, flexWrap: 'wrap', gap: 12 },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 180, gap: 2 },
  name: face('heavy', 20),
  meta: face('regular', 14),
  rows: { gap: 6 },
  row: { flexDirection: 'row', justifyContent: 'space-between', columnGap: 12 },
  stacked: { flexDirection: 'column' },
  exercise: { flexShrink: 1, ...face('semibold', 15) },
  text: face('regular', 15),
  scheme: { flexShrink: 0 },
  foot: face('regular', 13),
});
