/*
 * Shows the sample workout as a list or as cards that can be dragged into a new order.
 * useSampleDrag owns the workout: a drop changes it there, and new units, views and items come
 * back with the next render. Cards and list take the lift from reorder, while ReorderLayer gets
 * the whole object. Scrolling is off while reorder.drag is set, and the line at the top shows the
 * latest drop.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { ReorderLayer } from '@/active-workout/drag/ReorderLayer';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useSampleDrag } from '@/samples/drag/useSampleDrag';
import { supersets, unitMembers } from '@/training-data/workout/supersets';
import { ExerciseCard } from '@/workout-ui/card/ExerciseCard';
import { ExerciseList } from '@/workout-ui/card/ExerciseList';
import { SupersetCard } from '@/workout-ui/card/SupersetCard';

const none = () => undefined;

export function SampleDrag({ asList }: { asList: boolean }) {
  const { workout, units, views, items, reorder, drops } = useSampleDrag();
  const { colors } = useTheme();
  // Lists the folded cards, so an id missing from it means expanded. A superset is looked up under
  // the id of its first member, and when another member becomes the first, its own id decides.
  const [folded, setFolded] = useState<readonly string[]>(['fresh', 'planned']);
  // Works from the latest state and builds a new array: toggling 'fresh' in ['fresh', 'planned']
  // leaves ['planned'], and toggling it again gives ['planned', 'fresh'].
  const toggle = (id: string) =>
    setFolded(now => (now.includes(id) ? now.filter(other => other !== id) : [...now, id]));
  return (
    <View style={styles.page}>
      <Text testID="drops" numberOfLines={1} style={{ color: colors.muted }}>
        {drops.at(-1) ?? 'Удерживайте шапку карточки'}
      </Text>
      <View style={styles.page}>
        <ScrollView
          scrollEnabled={!reorder.drag}
          contentContainerStyle={!asList && styles.cards}
          testID="cards"
        >
          {asList ? (
            <ExerciseList
              views={views}
              supersets={supersets(workout)}
              selectedId={null}
              currentId={null}
              onSelect={none}
              lift={reorder.lift}
            />
          ) : (
            units.map(unit => {
              const members = unitMembers(unit);
              // Compares objects and not ids, so a view is found only if its local is the very
              // entry that unitMembers returns. Views and units must therefore come from the same
              // workout object.
              const own = views.filter(view => members.includes(view.local));
              const [first] = own;
              // Without a view there is no id for the key and the folding, so the unit is skipped.
              if (!first) return null;
              return unit.kind === 'superset' ? (
                <SupersetCard
                  key={first.local.id}
                  superset={unit.superset}
                  views={own}
                  size="phone"
                  editable
                  expanded={!folded.includes(first.local.id)}
                  onToggleExpanded={() => toggle(first.local.id)}
                  current={false}
                  restWindow={null}
                  lift={reorder.lift}
                  onToggleSet={none}
                  onUpdateSet={none}
                  onRemoveSet={none}
                  onAddRound={none}
                  onMenu={none}
                />
              ) : (
                <ExerciseCard
                  key={first.local.id}
                  view={first}
                  editable
                  expanded={!folded.includes(first.local.id)}
                  lift={reorder.lift(first.local.id)}
                  onToggleExpanded={() => toggle(first.local.id)}
                  onToggleSet={none}
                  onUpdateSet={none}
                  onRemoveSet={none}
                  onAddSet={none}
                  onIntensity={none}
                />
              );
            })
          )}
        </ScrollView>
        <ReorderLayer
          reorder={reorder}
          items={items}
          inset={asList ? 0 : 16}
          padTop={asList ? 0 : 8}
        />
      </View>
    </View>
  );
}

/**
 * The cards' paddings of 16 and 8 are repeated as inset and padTop of ReorderLayer, so they have
 * to change together.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  cards: { gap: 12, paddingHorizontal: 16, paddingVertical: 8 },
});
