import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';
import { tabular, useSurface } from '@/foundation/ui/useWorkoutStyles';
import { Bracket } from '@/workout-ui/card/SupersetMembers';
import type { ReorderItem, ReorderMember } from '@/workout-ui/lift/reorderTypes';

/** How far the exercises of a superset stand in from the row's edges. */
export const COLUMN_LEFT = 58;
export const COLUMN_RIGHT = 14;

interface RowProps {
  children: ReactNode;
  dimmed?: boolean;
  done?: boolean;
}

export function Row({ children, dimmed = false, done = false }: RowProps) {
  const { contrast, radius } = useTheme();
  const surface = useSurface();
  const away = contrast === 'high' ? 0.7 : 0.45;
  return (
    <View
      style={[
        surface,
        styles.row,
        { borderRadius: radius.lg, opacity: dimmed ? away : done ? 0.72 : 1 },
      ]}
    >
      {children}
    </View>
  );
}

interface RowBodyProps {
  item: ReorderItem;
  /** From 1. */
  number: number;
  numberColor?: string;
}

export const RowBody = memo(function RowBody({ item, number, numberColor }: RowBodyProps) {
  const { colors } = useTheme();
  const { name, sub, done, members } = item;
  if (members) {
    return (
      <>
        <SupersetTitle
          number={number}
          numberColor={numberColor}
          title={name}
          note={sub}
          noteColor={done ? colors.done : colors.muted}
        />
        <View style={styles.column}>
          <ColumnBracket />
          {members.map(member => (
            <MemberBody key={member.key} label={member.label} name={member.name} />
          ))}
        </View>
      </>
    );
  }
  return (
    <View style={styles.single}>
      <Text style={[styles.number, tabular, { color: numberColor ?? colors.muted }]}>{number}</Text>
      <Words name={name} sub={sub} done={done} />
    </View>
  );
});

/** A component of its own, because the number beside it changes all along the way. */
const Words = memo(function Words({ name, sub, done }: Pick<ReorderItem, 'name' | 'sub' | 'done'>) {
  const { ink, colors } = useTheme();
  const subColor = done ? colors.done : colors.muted;
  return (
    <View style={styles.words}>
      <Text numberOfLines={1} style={[styles.name, ink.text]}>
        {name}
      </Text>
      {sub !== '' && (
        <View style={styles.sub}>
          {done && <CheckIcon size={13} color={subColor} />}
          <Text numberOfLines={1} style={[styles.note, tabular, { color: subColor }]}>
            {sub}
          </Text>
        </View>
      )}
    </View>
  );
});

/** The dragged row's place in the list: as large as the row, with only its number. */
export function GapRow({ item, number }: { item: ReorderItem; number: number }) {
  const { ink } = useTheme();
  return (
    <View>
      <Unseen item={item} />
      <GapFrame>
        <Text style={[styles.number, styles.gapNumber, tabular, ink.now]}>{number}</Text>
      </GapFrame>
    </View>
  );
}

/** The same on the whole way. */
const Unseen = memo(function Unseen({ item }: { item: ReorderItem }) {
  return (
    <View aria-hidden style={styles.unseen}>
      <Row>
        <RowBody item={item} number={0} />
      </Row>
    </View>
  );
});

/** Fills what it stands in. */
export function GapFrame({ children }: { children?: ReactNode }) {
  const { colors, radius } = useTheme();
  const look = {
    borderColor: colors.now,
    borderRadius: radius.lg,
    backgroundColor: colors.accentSoft,
  };
  return <View style={[StyleSheet.absoluteFill, styles.gap, look]}>{children}</View>;
}

interface TitleLineProps {
  number: number;
  numberColor?: string;
  title: string;
  note: string;
  noteColor?: string;
}

/** The head of a superset. */
export function SupersetTitle({ number, numberColor, title, note, noteColor }: TitleLineProps) {
  const { colors, ink } = useTheme();
  return (
    <View style={styles.title}>
      <Text style={[styles.number, tabular, { color: numberColor ?? colors.muted }]}>{number}</Text>
      <Text
        numberOfLines={1}
        style={[styles.note, styles.grow, tabular, { color: noteColor ?? colors.muted }]}
      >
        <Text style={[styles.name, ink.text]}>{title}</Text>
        {` · ${note}`}
      </Text>
    </View>
  );
}

/** Embraces the exercises of a superset; stands in their column. */
export function ColumnBracket() {
  return <Bracket style={styles.bracket} />;
}

interface MemberBodyProps extends Pick<ReorderMember, 'label' | 'name'> {
  zone?: string | null;
  /** True for the row that the user holds. */
  held?: boolean;
}

export function MemberBody({ label, name, zone, held = false }: MemberBodyProps) {
  const { colors, ink, radius } = useTheme();
  const large = useLargeText();
  return (
    <View style={styles.member}>
      <View
        style={[
          styles.chip,
          { borderRadius: radius.sm, backgroundColor: held ? colors.now : colors.panelSoft },
        ]}
      >
        <Text
          maxFontSizeMultiplier={1.5}
          style={[styles.label, tabular, held ? ink.background : ink.muted]}
        >
          {label}
        </Text>
      </View>
      <Text numberOfLines={1} style={[styles.memberName, ink.text]}>
        {name}
      </Text>
      {zone && !large ? (
        <Text numberOfLines={1} style={[styles.note, tabular, ink.muted]}>
          {zone}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: 12, paddingVertical: 10 },
  single: { ...inRow, minHeight: 42, gap: 8 },
  title: { ...inRow, minHeight: 28, gap: 8 },
  number: {
    minWidth: 24,
    ...face('heavy', 15),
    textAlign: 'center',
  },
  words: { flex: 1, gap: 1 },
  grow: { flex: 1 },
  name: face('bold', 15),
  sub: { ...inRow, gap: 5 },
  note: { flexShrink: 1, ...face('regular', 13) },
  unseen: { opacity: 0 },
  gap: { borderWidth: 2, borderStyle: 'dashed', justifyContent: 'center' },
  gapNumber: { marginLeft: 10, alignSelf: 'flex-start' },
  column: { marginLeft: COLUMN_LEFT - 12, marginRight: COLUMN_RIGHT - 12, gap: 2 },
  bracket: {
    position: 'absolute',
    left: -14,
    top: 8,
    bottom: 8,
    marginVertical: 0,
  },
  member: { ...inRow, minHeight: 34, gap: 10 },
  chip: { ...centred, minWidth: 32, minHeight: 24 },
  label: face('heavy', 13),
  memberName: { flex: 1, ...face('semibold', 14) },
});
