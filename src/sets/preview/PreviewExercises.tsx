import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dotsAtLineEnd, nowrapDurations } from '@/foundation/language/russian';
import { centred, face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { groupProps } from '@/platform/accessibility';
import { PreviewExercise } from '@/sets/preview/PreviewExercise';
import type { PreviewRow } from '@/sets/preview/previewRows';
import type { TemplatePreviewModel } from '@/sets/preview/useTemplatePreview';

/** The exercises, one of them opened at a time. */
export function PreviewExercises({ rows, working }: TemplatePreviewModel) {
  const [opened, setOpened] = useState<number>();
  return working.map(({ position, entry }, index) => {
    const row = rows[index];
    const isOpen = position === opened;
    return (
      row && (
        <SupersetPart key={position} superset={row.superset}>
          <PreviewExercise
            row={row}
            entry={entry}
            isOpen={isOpen}
            onToggle={() => setOpened(isOpen ? undefined : position)}
          />
        </SupersetPart>
      )
    );
  });
}

interface SupersetPartProps {
  superset: PreviewRow['superset'];
  children: ReactNode;
}

/** A line at the left holds the exercises of a superset together. */
function SupersetPart({ superset, children }: SupersetPartProps) {
  const { colors, ink } = useTheme();
  if (!superset) return children;
  const { first, last, label, title } = superset;
  return (
    <>
      {first && (
        <Text style={[styles.title, tabular, ink.muted]}>
          {dotsAtLineEnd(nowrapDurations(title))}
        </Text>
      )}
      <View {...groupProps(label)} style={styles.part}>
        <View aria-hidden style={styles.rail}>
          <View
            style={[
              styles.bracket,
              { borderColor: colors.faint },
              first && styles.enters,
              last && styles.ends,
            ]}
          />
          <View style={[styles.badge, { backgroundColor: colors.panelSoft }]}>
            <Text maxFontSizeMultiplier={1.4} style={[styles.label, ink.text]}>
              {label}
            </Text>
          </View>
        </View>
        <View style={styles.rest}>{children}</View>
      </View>
    </>
  );
}

const TURN = 20;

const styles = StyleSheet.create({
  title: { paddingTop: 10, ...face('regular', 13) },
  part: { flexDirection: 'row', gap: 8 },
  rail: { width: 34 },
  rest: { flex: 1, minWidth: 0 },
  bracket: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 8, borderLeftWidth: 2 },
  enters: { top: TURN, borderTopWidth: 2, borderTopLeftRadius: 8 },
  ends: { bottom: undefined, height: TURN, borderBottomWidth: 2, borderBottomLeftRadius: 8 },
  badge: {
    ...centred,
    alignSelf: 'flex-end',
    marginTop: TURN - 11,
    minWidth: 26,
    minHeight: 22,
    paddingHorizontal: 5,
    borderRadius: radius.sm,
  },
  label: face('bold', 12),
});
