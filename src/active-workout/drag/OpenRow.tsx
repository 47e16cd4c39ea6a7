import { StyleSheet, View } from 'react-native';

import {
  columnHeight,
  columnId,
  type LayerLine,
  type LayerRow,
} from '@/active-workout/drag/dragLayout';
import {
  COLUMN_LEFT,
  COLUMN_RIGHT,
  ColumnBracket,
  GapFrame,
  MemberBody,
  Row,
  TitleLine,
} from '@/active-workout/drag/ReorderRow';
import { Sliding } from '@/active-workout/drag/Sliding';

interface OpenRowProps {
  row: LayerRow;
  lines: LayerLine[];
  number: number;
  title: string;
  note: string;
  letter: string;
  ms: number;
  onMeasure: (id: string, size: number) => void;
}

/** A superset whose exercises make room for the dragged one. */
export function OpenRow({ row, lines, number, title, note, letter, ms, onMeasure }: OpenRowProps) {
  const numbered = lines.map((line, index) => ({ ...line, label: `${letter}${index + 1}` }));
  // The gap always comes first in the tree, because a browser breaks off the movement of elements
  // that change their order.
  const drawn = [...numbered.filter(({ gap }) => gap), ...numbered.filter(({ gap }) => !gap)];
  return (
    <Row>
      <TitleLine number={number} title={title} note={note} />
      <View
        onLayout={({ nativeEvent }) => onMeasure(columnId(row), nativeEvent.layout.y)}
        style={[styles.column, { height: columnHeight(lines) }]}
      >
        <ColumnBracket />
        {drawn.map(({ id, gap, member, label, top, height }) => (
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
