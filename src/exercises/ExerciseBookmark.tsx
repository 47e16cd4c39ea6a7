import { StyleSheet } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { useFavoriteChange } from '@/exercises/useFavoriteChange';
import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import Svg, { Path } from '@/platform/svg';

/** Puts an exercise among the favourites and takes it out again. */
export function ExerciseBookmark({ exerciseId }: { exerciseId: string }) {
  const { colors } = useTheme();
  const changeFavorite = useFavoriteChange();
  const selected = useWorkout(store => store.favorites.ids.has(exerciseId));
  const busy = useWorkout(store => store.favorites.isSaving(exerciseId));
  const ready = useWorkout(store => store.favorites.ready);
  const disabled = busy || !ready;

  return (
    <Pressable
      screenOnly
      accessibilityLabel={selected ? 'Убрать из избранного' : 'Добавить в избранное'}
      aria-busy={busy}
      aria-disabled={disabled}
      aria-selected={selected}
      disabled={disabled}
      onPress={() => changeFavorite(exerciseId, !selected)}
      style={[styles.bookmark, disabled && styles.dimmed]}
    >
      <BookmarkGlyph color={colors.text} filled={selected} />
    </Pressable>
  );
}

interface BookmarkGlyphProps {
  color: string;
  filled: boolean;
  size?: number;
}

export function BookmarkGlyph({ color, filled, size = 22 }: BookmarkGlyphProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
      <Path
        d="M6 4h12a1 1 0 0 1 1 1v15l-7-5-7 5V5a1 1 0 0 1 1-1z"
        stroke={color}
        strokeWidth={2}
        strokeLinejoin="round"
        fill={filled ? color : 'none'}
      />
    </Svg>
  );
}

/** Hangs over the top edge of what it marks. */
export function BookmarkRibbon({ color }: { color: string }) {
  return (
    <Svg width={12} height={16} viewBox="0 0 12 16" aria-hidden style={styles.ribbon}>
      <Path d="M0 0h12v16l-6-4.5L0 16z" fill={color} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  bookmark: { ...centred, width: 44, height: 44 },
  dimmed: { opacity: 0.6 },
  ribbon: { position: 'absolute', top: 0, right: 7 },
});
