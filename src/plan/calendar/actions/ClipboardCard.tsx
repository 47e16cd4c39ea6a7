import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import type { useWorkoutCopies } from '@/plan/calendar/actions/useWorkoutCopies';
import { summaryTitle } from '@/training-data/workoutTitles';

type Copies = ReturnType<typeof useWorkoutCopies>;

/** Tells which workout waits to be pasted. */
export function ClipboardCard({ copies: { copying, copied, forget } }: { copies: Copies }) {
  const { colors, ink, radius } = useTheme();
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: colors.panel, borderColor: colors.border, borderRadius: radius.lg },
      ]}
    >
      <View accessibilityLiveRegion="polite" style={styles.words}>
        {copying ? (
          <Text style={[styles.note, ink.muted]}>Копируем тренировку…</Text>
        ) : (
          <>
            <Text style={[styles.title, ink.text]}>{typo(summaryTitle(copied ?? {}))}</Text>
            <Text style={[styles.note, ink.muted]}>Скопировано</Text>
          </>
        )}
      </View>
      {!copying && (
        <IconButton
          label="Отменить копирование"
          icon={CloseIcon}
          color={colors.muted}
          edge="right"
          onPress={forget}
        />
      )}
    </View>
  );
}

/** Asks what of the copied workout to paste. */
export function PasteSheet({ copies }: { copies: Copies }) {
  const visible = copies.pasteDay !== null;
  const { content: hasSets } = useLastContent(visible ? copies.setCount > 0 : null);
  return (
    <Sheet visible={visible} title="Что перенести" onClose={copies.dontPaste}>
      <Row title="Только упражнения" onPress={() => copies.paste('exercises')} />
      {hasSets && (
        <Row
          wrapTitle
          title="Упражнения и подходы"
          hint="Вес, повторы и другие показатели подходов"
          onPress={() => copies.paste('sets')}
        />
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  card: {
    ...inRow,
    minHeight: 64,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderWidth: 1,
    gap: 8,
  },
  words: { flex: 1, gap: 2 },
  title: face('heavy', 16),
  note: face('regular', 13),
});
