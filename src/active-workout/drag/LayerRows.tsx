import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  columnHeight,
  columnId,
  type DragScene,
  type DragState,
  isDragInSuperset,
  supersetRowLayout,
  type LayerRow,
  layerRows,
} from '@/active-workout/drag/dragLayout';
import {
  COLUMN_LEFT,
  COLUMN_RIGHT,
  ColumnBracket,
  GapFrame,
  GapRow,
  MemberBody,
  Row,
  RowBody,
  SupersetTitle,
} from '@/active-workout/drag/ReorderRow';
import { Sliding, type SlidingProps } from '@/active-workout/drag/Sliding';
import { NBSP } from '@/foundation/language/russian';
import { supersetLetter } from '@/training-data/workout/supersets';
import type { ReorderItem } from '@/workout-ui/lift/reorderTypes';

interface LayerRowsProps {
  state: DragState;
  scene: DragScene;
  ms: number;
  onMeasure: (id: string, size: number) => void;
}

/** The short rows of the workout, with a gap where the dragged one would land. */
export function LayerRows(layer: LayerRowsProps) {
  const { state, scene, ms, onMeasure } = layer;
  const inside = isDragInSuperset(state, scene);
  const rows = layerRows(state, scene);
  const numbered = rows.map((row, index) => ({ row, gap: row.form === 'gap', number: index + 1 }));
  return gapFirst(numbered).map(({ row, gap, number }) => {
    const { id, form, item, top, height } = row;
    const place = { id, top, height, ms, onMeasure };
    if (form === 'own' || form === 'open') {
      return (
        <Sliding key={item.key} {...place}>
          <OpenRow {...layer} row={row} number={number} {...titleOf(row, rows)} />
        </Sliding>
      );
    }
    return (
      <ShortRow
        key={gap ? 'gap' : item.key}
        {...place}
        item={item}
        number={number}
        gap={gap}
        dimmed={inside}
      />
    );
  });
}

/** In this order in the tree, because a browser breaks off the movement of elements that change it. */
const gapFirst = <T extends { gap: boolean }>(rows: T[]): T[] => [
  ...rows.filter(({ gap }) => gap),
  ...rows.filter(({ gap }) => !gap),
];

interface ShortRowProps extends Omit<SlidingProps, 'children'> {
  item: ReorderItem;
  number: number;
  gap: boolean;
  dimmed: boolean;
}

/** A step of the gap redraws only the rows that it passes. */
const ShortRow = memo(function ShortRow({ item, number, gap, dimmed, ...place }: ShortRowProps) {
  return (
    <Sliding {...place}>
      {gap ? (
        <GapRow item={item} number={number} />
      ) : (
        <Row dimmed={dimmed} done={item.done}>
          <RowBody item={item} number={number} />
        </Row>
      )}
    </Sliding>
  );
});

/** A single exercise becomes a superset, with the letter that its place gives it. */
function titleOf({ item }: LayerRow, rows: LayerRow[]) {
  if (item.letter !== null) return { title: item.name, note: item.sub, letter: item.letter };
  const above = rows.slice(
    0,
    rows.findIndex(row => row.item === item),
  );
  const letter = supersetLetter(above.filter(row => row.item.members).length);
  return { title: `Суперсет${NBSP}${letter}`, note: 'новый', letter };
}

interface OpenRowProps extends LayerRowsProps, ReturnType<typeof titleOf> {
  row: LayerRow;
  number: number;
}

/** A superset whose exercises make room for the dragged one. */
function OpenRow({ state, scene, ms, onMeasure, row, letter, ...title }: OpenRowProps) {
  const lines = supersetRowLayout(state, scene, row);
  const labelled = lines.map((line, index) => ({ ...line, label: `${letter}${index + 1}` }));
  return (
    <Row>
      <SupersetTitle {...title} />
      <View
        onLayout={({ nativeEvent }) => onMeasure(columnId(row), nativeEvent.layout.y)}
        style={[styles.column, { height: columnHeight(lines) }]}
      >
        <ColumnBracket />
        {gapFirst(labelled).map(({ id, gap, member, label, top, height }) => (
          <Sliding key={id} id={id} top={top} height={height} ms={ms} onMeasure={onMeasure}>
            <View style={styles.line}>
              {gap && <GapFrame />}
              <MemberBody label={label} name={gap && row.form === 'own' ? '' : member.name} />
            </View>
          </Sliding>
        ))}
      </View>
    </Row>
  );
}

const styles = StyleSheet.create({
  column: { marginTop: 4, marginLeft: COLUMN_LEFT - 12, marginRight: COLUMN_RIGHT - 12 },
  line: { minHeight: 44, paddingHorizontal: 8, justifyContent: 'center' },
});
