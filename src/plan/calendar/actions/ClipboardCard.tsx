import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';
import type { WorkoutDetail } from '@/records/workoutRecords';

interface ClipboardCardProps {
  copying: boolean;
  copied: WorkoutDetail | null;
  onForget: () => void;
}

/** Tells which workout waits to be pasted. */
export function ClipboardCard({ copying, copied, onForget }: ClipboardCardProps) {
  const { colors, radius } = useTheme();
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: colors.panel, borderColor: colors.border, borderRadius: radius.lg },
      ]}
    >
      <View accessibilityLiveRegion="polite" style={styles.words}>
        {copying ? (
          <Text style={[styles.note, { color: colors.muted }]}>Копируем тренировку…</Text>
        ) : (
          <>
            <Text style={[styles.title, { color: colors.text }]}>
              {typo(copied?.title?.trim() || 'Тренировка')}
            </Text>
            <Text style={[styles.note, { color: colors.muted }]}>Скопировано</Text>
          </>
        )}
      </View>
      {!copying && (
        <IconButton
          label="Отменить копирование"
          icon={CloseIcon}
          color={colors.muted}
          edge="right"
          onPress={onForget}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight: 64,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  words: { flex: 1, gap: 2 },
  title: face('heavy', 16),
  note: face('regular', 13),
});
