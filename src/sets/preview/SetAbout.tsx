import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useCrowded } from '@/foundation/useCrowded';
import { ExpandFigureButton } from '@/sets/ExpandFigureButton';
import type { SetCardModel } from '@/sets/library/setLibrary';
import { coachLine, factsLine, focusLine, muscleList } from '@/sets/preview/previewTexts';
import type { SetPreviewModel } from '@/sets/preview/useSetPreview';
import { SetFigure } from '@/sets/SetFigure';
import { SetSummary } from '@/sets/SetSummary';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

interface SetAboutProps {
  card: SetCardModel;
  model: SetPreviewModel;
  isOwn: boolean;
  onOpenLoad: () => void;
}

/** What the template is for, how long it takes and which muscles it trains. */
export function SetAbout({ card, model, isOwn, onOpenLoad }: SetAboutProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const stacked = useCrowded();
  const { muscles, rows } = model;
  const focus = focusLine(card.template, isOwn);
  return (
    <>
      <View style={styles.lines}>
        {focus !== '' && <Text style={[styles.focus, { color: colors.muted }]}>{typo(focus)}</Text>}
        <Text style={[styles.facts, tabular, { color: colors.faint }]}>
          {factsLine(card, rows.length, isOwn)}
        </Text>
      </View>
      <Panel style={[styles.panel, !stacked && styles.beside]}>
        {muscles.primary.length > 0 && (
          <ExpandFigureButton compact label="Открыть нагрузку набора" onPress={onOpenLoad}>
            <SetFigure {...muscles} height={large ? 84 : 96} />
          </ExpandFigureButton>
        )}
        <Legend card={card} model={model} stacked={stacked} />
      </Panel>
    </>
  );
}

function Legend({
  card: { intensity },
  model: { muscles },
  stacked,
}: Pick<SetAboutProps, 'card' | 'model'> & { stacked: boolean }) {
  const { colors } = useTheme();
  const main = muscleList(muscles.primary.filter(muscle => muscle !== 'full_body'));
  const recovering = muscleList(muscles.recovering);
  return (
    <View style={[styles.legend, !stacked && styles.rest]}>
      {main !== '' && (
        <LegendLine mark={<Dot color={colors.muscleTarget} />}>{`Основные: ${main}`}</LegendLine>
      )}
      {recovering !== '' && (
        <LegendLine mark={<Dot color={colors.figureRecovering} />}>
          {`На\u00A0восстановлении: ${recovering}`}
        </LegendLine>
      )}
      {intensity && (
        <LegendLine mark={<IntensityGlyph level={intensity} />}>
          {`интенсивность ${intensityLabels[intensity].toLowerCase()}`}
        </LegendLine>
      )}
    </View>
  );
}

function LegendLine({ mark, children }: { mark: ReactNode; children: string }) {
  const { colors } = useTheme();
  const besideFirstLine = { height: styles.words.lineHeight * useTextScale() };
  return (
    <View style={styles.line}>
      <View style={[styles.mark, besideFirstLine]}>{mark}</View>
      <Text style={[styles.words, { color: colors.text }]}>{children}</Text>
    </View>
  );
}

export function Dot({ color }: { color: string }) {
  return <View style={[styles.dot, { backgroundColor: color }]} />;
}

/** The same for a template from a coach, with the coach's own texts. */
export function CoachAbout({ card, model, onOpenLoad }: Omit<SetAboutProps, 'isOwn'>) {
  const { colors } = useTheme();
  const { entries, muscles, sets } = model;
  return (
    <>
      <Text style={[styles.focus, styles.under, { color: colors.muted }]}>
        {coachLine(card.template)}
      </Text>
      <Panel>
        <SetSummary
          exercises={entries.map(({ exercise }) => exercise)}
          sets={sets}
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
  beside: { flexDirection: 'row', alignItems: 'center' },
  legend: { gap: 6 },
  rest: { flex: 1, minWidth: 0 },
  line: { flexDirection: 'row', gap: 8 },
  mark: { width: 14, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 9, height: 9, borderRadius: 5 },
  words: { flex: 1, ...face('regular', 14) },
});
