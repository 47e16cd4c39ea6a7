import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { type NoteLine, noteLines, noteTextParts } from '@/more/updates/notes/noteLines';
import { notesSince, type ReleaseNotes } from '@/more/updates/notes/releaseNotes';

interface WhatsNewSheetProps {
  release: ReleaseNotes;
  /** The last version that the user knows: those after it are listed too. */
  after?: string | null;
  visible: boolean;
  onClose: () => void;
}

export function WhatsNewSheet({ release, after = null, visible, onClose }: WhatsNewSheetProps) {
  const { ink } = useTheme();
  const sections = notesSince(release, after);
  const [first] = sections;
  if (!first) return null;
  const isAlone = sections.length === 1;
  return (
    <Sheet
      visible={visible}
      title={isAlone ? `Что нового в ${first.version}` : 'Что нового'}
      onClose={onClose}
    >
      {sections.map(({ version, notes }, index) => (
        <View key={index} style={styles.section}>
          {!isAlone && (
            <Text accessibilityRole="header" style={[styles.version, ink.text]}>
              {version}
            </Text>
          )}
          {noteLines(notes).map((line, index) => (
            <Line key={index} line={line} isFirst={index === 0} />
          ))}
        </View>
      ))}
    </Sheet>
  );
}

function Line({ line: { kind, text }, isFirst }: { line: NoteLine; isFirst: boolean }) {
  const { ink } = useTheme();
  const runs = noteTextParts(typo(text)).map((run, index) =>
    run.bold ? (
      <Text key={index} style={styles.bold}>
        {run.text}
      </Text>
    ) : (
      run.text
    ),
  );
  if (kind === 'heading') {
    return (
      <Text accessibilityRole="header" style={[styles.heading, !isFirst && styles.apart, ink.text]}>
        {runs}
      </Text>
    );
  }
  const words = <Text style={[styles.text, ink.text]}>{runs}</Text>;
  if (kind === 'paragraph') return words;
  return (
    <View style={styles.item}>
      <Text style={[styles.bullet, ink.muted]}>•</Text>
      {words}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 6, paddingBottom: 12 },
  version: face('heavy', 18),
  heading: face('bold', 16),
  apart: { paddingTop: 10 },
  item: { flexDirection: 'row', gap: 8 },
  bullet: face('regular', 15, 22),
  text: { flexShrink: 1, ...face('regular', 15, 22) },
  bold: face('bold', 15, 22),
});
