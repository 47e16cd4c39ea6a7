import { Fragment, memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { waistHeightRatio, waistHipRatio } from '@/body/sizes/bodyRatios';
import { measuredPoints } from '@/body/sizes/girthSlots';
import { RatioRow, SizeRow } from '@/body/sizes/SizeRow';
import { rowsByOrigin, sizeRows, type SizeRowView } from '@/body/sizes/sizeRows';
import type { WeightPoint } from '@/body/sizes/sizeSeries';
import { TapeFigure } from '@/body/sizes/TapeFigure';
import { useHasWaitedLong } from '@/engine/useHasWaitedLong';
import { NBSP, typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useStorageWarningText } from '@/foundation/store/useStorageWarningText';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import type { BodySizesDay } from '@/records/operationTypes';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

export interface SizesCardProps {
  days: readonly BodySizesDay[];
  weights: readonly WeightPoint[];
  /** The main goal: changes toward it are marked. */
  goal: string | null;
  sex: string | null | undefined;
  heightCm: number | null | undefined;
  bothSides: boolean;
  canEdit: boolean;
  /** So many edits the server has yet to take. */
  waiting: number;
  /** Without a date it is today's entry. */
  onWrite: (date?: string) => void;
}

/** The latest weight and girths. */
export const SizesCard = memo(function SizesCard({
  days,
  weights,
  goal,
  sex,
  heightCm,
  bothSides,
  canEdit,
  waiting,
  onWrite,
}: SizesCardProps) {
  const text = useProgressStyles();
  const large = useLargeText();
  const { colors } = useTheme();
  const warning = useStorageWarningText();
  const isHeldUp = useHasWaitedLong(waiting > 0);
  const measured = new Set(measuredPoints(days));
  const rows = sizeRows(days, weights, goal, bothSides);
  const groups = rowsByOrigin(rows);
  const [first] = groups;
  const hasGirths = measured.size > 0;

  return (
    <View style={[text.panel, styles.card]}>
      <CardHead title="Размеры" note={first && first.length > 1 && <Origin rows={first} />} />
      <View style={styles.body}>
        <View style={styles.rows}>
          {groups.map(group => (
            <Fragment key={group[0]?.key}>
              {group !== first && group.length > 1 && <Origin rows={group} between />}
              {group.map(row => (
                <SizeRow
                  key={row.key}
                  row={row}
                  alone={group.length === 1}
                  onPress={canEdit ? onWrite : undefined}
                />
              ))}
            </Fragment>
          ))}
          <Ratios days={days} sex={sex} heightCm={heightCm} />
        </View>
        {rows.length > 0 && !large && (
          <TapeFigure measured={measured} sex={sex} figureHeight={hasGirths ? 140 : 110} />
        )}
      </View>
      {hasGirths && !(sex && heightCm) && (
        <Text style={text.small}>Укажите пол и рост в профиле</Text>
      )}
      {!hasGirths && !canEdit && <Text style={text.body}>Обхватов пока нет.</Text>}
      {isHeldUp && (
        <Text style={warning ? [text.small, { color: colors.warning }] : text.tiny}>
          {warning || typo('Замер сохранён на устройстве. Отправим, когда появится связь.')}
        </Text>
      )}
      {canEdit && (
        <Button
          label="Записать вес и обхваты"
          kind={hasGirths ? 'outlined' : 'main'}
          onPress={() => onWrite()}
        />
      )}
    </View>
  );
});

/** When and by whom several values were measured; each row says it to a screen reader itself. */
function Origin({ rows, between = false }: { rows: readonly SizeRowView[]; between?: boolean }) {
  const text = useProgressStyles();
  return (
    <Text aria-hidden style={[text.small, between && styles.between]}>
      {rows[0]?.origin}
    </Text>
  );
}

function Ratios({ days, sex, heightCm }: Pick<SizesCardProps, 'days' | 'sex' | 'heightCm'>) {
  const hips = sex ? waistHipRatio(days, sex) : null;
  const height = waistHeightRatio(days, heightCm);
  const hipsLimit = hips?.limit?.toFixed(2).replace('.', ',');
  return (
    <>
      {hips && (
        <RatioRow
          label="Талия / ягодицы"
          value={hips.value}
          note={hipsLimit ? `ВОЗ: до${NBSP}${hipsLimit}` : null}
          over={hips.over}
        />
      )}
      {height && (
        <RatioRow
          label="Талия / рост"
          value={height.value}
          note={typo('норма до 0,5')}
          over={height.over}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  body: { flexDirection: 'row', gap: 12 },
  rows: { flex: 1, minWidth: 0 },
  between: { marginTop: 10, marginBottom: 4 },
});
