/*
 * Lays out the marks used for progress: weeks, rings, the barbell of a streak, tabs and menu
 * icons. Each row of WEEKS is drawn in three ways from one partial week completed by NO_WEEK, so
 * the looks can be compared side by side. The tabs respond to a press, which updates both the
 * state and the shared position.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSharedValue, withTiming } from 'react-native-reanimated';

import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline, InfoGlyph, Over } from '@/foundation/ui/icons/Glyphs';
import { WEEKS } from '@/samples/figures/sampleDiary';
import { Sample, Samples } from '@/samples/figures/Samples';
import { HeroBarbell } from '@/workout-ui/progress/HeroBarbell';
import { heroPlates, iceText } from '@/workout-ui/progress/markShapes';
import { BackHeader, EmptyCard, Flame, UnderlineTabs } from '@/workout-ui/progress/ProgressKit';
import { GoalRing, SetsRing, WeekMark } from '@/workout-ui/progress/StreakMarks';
import { type MenuIcon, MenuGlyph } from '@/workout-ui/sheets/MenuGlyph';

/**
 * The constant assertion keeps the ids literal, and the tab state takes its type from them. Their
 * order matches the positions 0 and 1 set in onChange.
 */
const TABS = [
  { id: 'training', label: 'Тренировки' },
  { id: 'body', label: 'Тело' },
] as const;
/**
 * The type checks that each name is an icon but not that the list is complete, so a new icon has
 * to be added by hand. Names serve as keys and must not repeat.
 */
const ICONS: readonly MenuIcon[] = [
  'replace',
  'up',
  'down',
  'step',
  'join',
  'swap',
  'add',
  'split',
  'remove',
  'search',
  'chevron',
  'close',
  'tick',
  'edit',
  'untick',
  'warmup',
  'working',
];
/**
 * Spread before the week, so the week's own flags win: { done: 1, frozen: true } comes out frozen,
 * with counted and inProgress false.
 */
const NO_WEEK = { frozen: false, counted: false, inProgress: false };
/**
 * Weeks 0, 4, 8 and 12 have 5 done against a goal of 3, since at % 4 is 0 there; the other ten
 * have exactly 3.
 */
const SERIES = Array.from({ length: 14 }, (_, at) => ({
  counted: true,
  done: at % 4 ? 3 : 5,
  goal: 3,
}));

export function MarkSamples() {
  const { colors, radius } = useTheme();
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('training');
  // Begins at 0 to agree with the initial 'training' tab.
  const position = useSharedValue(0);
  // The 0 and 13 given to heroPlates match the first and last index of SERIES, and the spoken
  // label names 14 weeks, so a change of the length touches all three.
  return (
    <>
      <Samples title="Недели">
        {WEEKS.map(([name, week, goal]) => (
          <Sample key={name} name={name}>
            <WeekMark look="bars" week={{ ...NO_WEEK, ...week }} goal={goal} />
            <WeekMark look="rings" week={{ ...NO_WEEK, ...week }} goal={goal} />
            <GoalRing
              week={{ ...NO_WEEK, ...week }}
              goal={goal}
              size={40}
              number={week.frozen ? '' : String(week.done)}
              numberColor={week.frozen ? iceText(colors) : undefined}
            />
          </Sample>
        ))}
        <Sample name="подходы">
          <SetsRing done={3} total={5} color={colors.muscleTarget} size={44} />
        </Sample>
      </Samples>
      <View style={{ overflow: 'hidden', borderRadius: radius.lg, backgroundColor: colors.hero }}>
        <View style={{ paddingLeft: 16 }}>
          <HeroBarbell plates={heroPlates(SERIES, 0, 13)} accessibilityLabel="Серия: 14 недель" />
        </View>
      </View>
      <Samples title="Прогресс">
        <Flame />
        <Flame width={24} height={28} />
        <UnderlineTabs
          accessibilityLabel="Разделы"
          items={TABS}
          value={tab}
          position={position}
          onChange={id => {
            setTab(id);
            // The state switches at once, while the position is animated towards the same tab.
            position.set(withTiming(id === 'body' ? 1 : 0));
          }}
        />
      </Samples>
      <View style={{ marginHorizontal: -16 }}>
        <BackHeader backLabel="Прогресс" title="Серия" right={<InfoGlyph />} />
      </View>
      <EmptyCard title="Тренировок пока нет" body="Здесь появятся серии и рост силы." />
      <Samples title="Знаки">
        {ICONS.map(icon => (
          <MenuGlyph key={icon} icon={icon} color={colors.text} />
        ))}
      </Samples>
      <View style={{ padding: 16 }}>
        <DashedOutline color={colors.controlBorder} radius={radius.md} />
        <Over>БЕЗ ДАТЫ</Over>
      </View>
    </>
  );
}
