import { useRef } from 'react';
import { StyleSheet, type ViewInstance } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';

import {
  findDraggedItem,
  type DragScene,
  type DragState,
  hiddenEdges,
  isDragInSuperset,
} from '@/active-workout/drag/dragLayout';
import { ordinalPlace } from '@/active-workout/drag/dropGeometry';
import { EdgeHint } from '@/active-workout/drag/EdgeHint';
import { LayerRows } from '@/active-workout/drag/LayerRows';
import { LiftedCard } from '@/active-workout/drag/LiftedCard';
import { COLUMN_LEFT, MemberBody, RowBody } from '@/active-workout/drag/ReorderRow';
import { useDragMotion } from '@/active-workout/drag/useDragMotion';
import type { Reorder } from '@/active-workout/drag/useReorder';
import { plainSpaces } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import type { ReorderItem } from '@/workout-ui/lift/reorderTypes';

interface ReorderLayerProps {
  reorder: Reorder;
  items: readonly ReorderItem[];
  /** Where the list begins in the layer's parent. */
  top?: number;
  /** Between the rows and the sides. */
  inset?: number;
  padTop?: number;
}

/** Lies over the list while something is dragged: the whole workout in short rows. */
export function ReorderLayer({
  reorder,
  items,
  top = 0,
  inset = 16,
  padTop = 8,
}: ReorderLayerProps) {
  const { drag, joinable, pullable } = reorder;
  if (!drag) return null;
  const scene: DragScene = { items, drag, padTop, joinable, pullable };
  const dragged = findDraggedItem(scene);
  return (
    dragged && <Layer reorder={reorder} scene={scene} dragged={dragged} top={top} inset={inset} />
  );
}

interface LayerProps {
  reorder: Reorder;
  scene: DragScene;
  dragged: ReorderItem;
  top: number;
  inset: number;
}

function Layer({ reorder, scene, dragged, top, inset }: LayerProps) {
  const { colors } = useTheme();
  const box = useRef<ViewInstance>(null);
  const { state, ms, rowsY, cardY, raised, opacity, motion } = useDragMotion(reorder, scene);
  const faded = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  const moved = useAnimatedStyle(() => ({ transform: [{ translateY: rowsY.get() }] }));
  const edges = hiddenEdges(state, scene);
  const inside = isDragInSuperset(state, scene);

  return (
    <Animated.View
      ref={box}
      pointerEvents="none"
      onLayout={({ nativeEvent }) => {
        motion.change({ height: nativeEvent.layout.height });
        box.current?.measureInWindow((_, winTop) => motion.change({ winTop }));
      }}
      style={[styles.layer, { top, backgroundColor: colors.background }, faded]}
    >
      <Animated.View style={[styles.rows, { left: inset, right: inset }, moved]}>
        <LayerRows state={state} scene={scene} ms={ms} onMeasure={motion.measure} />
      </Animated.View>
      <LiftedCard
        key={inside ? 'member' : 'row'}
        y={cardY}
        raised={raised}
        left={inset + (inside ? COLUMN_LEFT + 6 : 6)}
        right={inside ? inset + 6 : Math.max(0, inset - 8)}
        label={plainSpaces(heldText(state, scene))}
        onHeight={cardH => motion.change({ cardH })}
      >
        {inside ? (
          <HeldMember scene={scene} slot={state.slot} />
        ) : (
          <RowBody item={dragged} number={state.slot + 1} numberColor={colors.now} />
        )}
      </LiftedCard>
      {edges.up && <EdgeHint edge="up" />}
      {edges.down && <EdgeHint edge="down" />}
    </Animated.View>
  );
}

function HeldMember({ scene: { items, drag }, slot }: { scene: DragScene; slot: number }) {
  const superset = items.find(item => item.key === drag.group);
  const member = superset?.members?.find(({ key }) => key === drag.key);
  return (
    <MemberBody
      held
      label={`${superset?.letter}${slot + 1}`}
      name={member?.name ?? ''}
      zone={member?.zone}
    />
  );
}

/** What a screen reader says of the card in the hand. */
function heldText(state: DragState, scene: DragScene): string {
  const { drag, items } = scene;
  const { join, pulled, slot } = state;
  const held = `${findDraggedItem(scene)?.name} в руке, `;
  const place = `встанет ${ordinalPlace(join ? join.place : slot)}`;
  if (join) {
    const target = items.find(item => item.key === join.key)?.name;
    const leaves = drag.group === null ? '' : 'выйдет из суперсета и ';
    return `${held}${leaves}объединится в суперсет с «${target}», ${place}`;
  }
  if (pulled) return `${held}выйдет из суперсета, ${place}`;
  if (!isDragInSuperset(state, scene)) return held + place;
  const letter = items.find(item => item.key === drag.group)?.letter;
  return `${held}${place} в суперсете, ${letter}${slot + 1}`;
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', left: 0, right: 0, bottom: 0, overflow: 'hidden' },
  rows: { position: 'absolute', top: 0 },
});
