import { StyleSheet, View } from 'react-native';

import { techniqueFor, techniqueSections } from '@/exercises/technique/techniqueContent';
import { dotsAtLineEnd, nowrapRanges, typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { GroupTitle } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';
import type { CatalogExercise } from '@/records/workoutRecords';

const CAVEAT = typo(
  'Общие подсказки, не замена тренеру. В жимах со свободным весом нужен страхующий. При давлении и болях не задерживайте дыхание на усилии.',
);
const NOT_DESCRIBED = typo(
  'Описания техники для этого упражнения пока нет. Запишите, как вы его делаете, — заметку увидите здесь в следующий раз.',
);
const OWN_EXERCISE = typo(
  'Это ваше упражнение: описания техники у него нет. Запишите, как вы его делаете, — заметку увидите здесь в следующий раз.',
);

/** The built-in technique of an exercise. */
export function TechniqueGuide({ exercise }: { exercise: CatalogExercise }) {
  const { ink } = useTheme();
  const technique = techniqueFor(exercise.slug);
  if (!technique) {
    return (
      <Text style={[styles.none, ink.muted]}>
        {exercise.is_custom ? OWN_EXERCISE : NOT_DESCRIBED}
      </Text>
    );
  }
  return (
    <>
      {techniqueSections.map(({ id, title }) => (
        <View key={id}>
          <GroupTitle heading>{title}</GroupTitle>
          <View style={styles.items}>
            {technique[id].map((text, index) => (
              <Item key={text} mark={id === 'mistakes' ? '!' : index + 1} text={text} />
            ))}
          </View>
        </View>
      ))}
      <Text style={[styles.caveat, ink.faint]}>{CAVEAT}</Text>
    </>
  );
}

function Item({ mark, text }: { mark: number | '!'; text: string }) {
  const { colors } = useTheme();
  const size = Math.round(22 * Math.max(1, useTextScale('body')));
  const [fill, ink] =
    mark === '!' ? [colors.caution, colors.onCaution] : [colors.panelSoft, colors.text];
  return (
    <View style={styles.item}>
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[
          styles.badge,
          { width: size, height: size, borderRadius: size / 2, backgroundColor: fill },
        ]}
      >
        <Text style={[styles.mark, { color: ink }]}>{mark}</Text>
      </View>
      <Text style={[styles.text, { color: colors.text }]}>
        {dotsAtLineEnd(nowrapRanges(typo(text)))}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  none: { paddingTop: 8, ...face('regular', 15) },
  items: { gap: 8 },
  item: { flexDirection: 'row', gap: 10 },
  badge: centred,
  mark: face('heavy', 12),
  text: { flex: 1, ...face('regular', 15) },
  caveat: { paddingTop: 8, ...face('regular', 12) },
});
