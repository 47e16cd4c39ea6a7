import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { muscleLabels } from '@/foundation/language/exerciseWords';
import { typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { ExpandFigureButton } from '@/sets/ExpandFigureButton';
import { cardMeta, type SetCardModel } from '@/sets/library/setLibrary';
import type { TemplatePreviewModel } from '@/sets/preview/useTemplatePreview';
import { SetFigure } from '@/sets/SetFigure';
import { SetSummary } from '@/sets/SetSummary';
import { sectionOf, splitChips } from '@/training-data/library/builtinSets';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

interface TemplateAboutProps {
  card: SetCardModel;
  model: TemplatePreviewModel;
  isOwn: boolean;
  onOpenLoad: () => void;
}

/** What the template is for, how long it takes and which muscles it trains. */
export function TemplateAbout({ card, model, isOwn, onOpenLoad }: TemplateAboutProps) {
  const { colors, ink } = useTheme();
  const large = useLargeText();
  const stacked = useIsCrowded();
  const { muscles, rows } = model;
  const { template, intensity } = card;
  const focus = dotted(isOwn && 'Мой набор', template.focus);
  const main = muscleList(muscles.primary.filter(muscle => muscle !== 'full_body'));
  const recovering = muscleList(muscles.recovering);
  return (
    <>
      <View style={styles.lines}>
        {focus !== '' && <Text style={[styles.focus, ink.muted]}>{typo(focus)}</Text>}
        <Text style={[styles.facts, tabular, ink.faint]}>
          {factsLine(card, rows.length, isOwn)}
        </Text>
      </View>
      <Panel style={[styles.panel, !stacked && inRow]}>
        {muscles.primary.length > 0 && (
          <ExpandFigureButton compact label="Открыть нагрузку набора" onPress={onOpenLoad}>
            <SetFigure {...muscles} height={large ? 84 : 96} />
          </ExpandFigureButton>
        )}
        <View style={[styles.legend, !stacked && styles.rest]}>
          {main !== '' && (
            <LegendLine mark={<LegendDot color={colors.muscleTarget} />}>
              {`Основные: ${main}`}
            </LegendLine>
          )}
          {recovering !== '' && (
            <LegendLine mark={<LegendDot color={colors.figureRecovering} />}>
              {`На\u00A0восстановлении: ${recovering}`}
            </LegendLine>
          )}
          {intensity && (
            <LegendLine mark={<IntensityGlyph level={intensity} />}>
              {`интенсивность ${intensityLabels[intensity].toLowerCase()}`}
            </LegendLine>
          )}
        </View>
      </Panel>
    </>
  );
}

const dotted = (...parts: (string | false | null | undefined)[]) =>
  parts.filter(Boolean).join(' · ');

/** Where the set stands in the library, how long it takes and how many exercises are left of it. */
function factsLine(card: SetCardModel, count: number, isOwn: boolean): string {
  const size = cardMeta({ ...card, intensity: null, count });
  if (isOwn) return size;
  const split = splitChips.find(chip => chip.splits?.includes(card.template.split));
  return dotted(sectionOf(card.template)?.label, split?.label, size);
}

const muscleList = (muscles: readonly string[]) =>
  muscles.flatMap(muscle => muscleLabels[muscle]?.toLowerCase() ?? []).join(', ');

function LegendLine({ mark, children }: { mark: ReactNode; children: string }) {
  const { ink } = useTheme();
  const besideFirstLine = { height: styles.words.lineHeight * useTextScale() };
  return (
    <View style={styles.line}>
      <View style={[styles.mark, besideFirstLine]}>{mark}</View>
      <Text style={[styles.words, ink.text]}>{children}</Text>
    </View>
  );
}

export function LegendDot({ color }: { color: string }) {
  return <View style={[styles.dot, { backgroundColor: color }]} />;
}

/** The same for a template from a coach, with the coach's own texts. */
export function AssignedTemplateAbout({
  card,
  model,
  onOpenLoad,
}: Omit<TemplateAboutProps, 'isOwn'>) {
  const { ink } = useTheme();
  const { entries, muscles } = model;
  return (
    <>
      <Text style={[styles.focus, styles.under, ink.muted]}>
        {dotted('От тренера', card.template.assignedByName)}
      </Text>
      <Panel>
        <SetSummary
          exercises={entries.map(({ exercise }) => exercise)}
          sets={entries.reduce((sum, { item }) => sum + (item.sets ?? 0), 0)}
          onOpenLoad={muscles.primary.length > 0 ? onOpenLoad : undefined}
        />
      </Panel>
    </>
  );
}

const styles = StyleSheet.create({
  lines: { marginTop: -10, gap: 3 },
  under: { marginTop: -10 },
  focus: face('regular', 15),
  facts: face('regular', 13),
  panel: { gap: 14 },
  legend: { gap: 6 },
  rest: { flex: 1, minWidth: 0 },
  line: { flexDirection: 'row', gap: 8 },
  mark: { ...centred, width: 14 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  words: { flex: 1, ...face('regular', 14) },
});
