import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface CardStartProps {
  title: string;
  note: string;
  /** The one thing that the card says first. */
  big: string;
  lines: readonly string[];
}

export function CardSummary({ title, note, big, lines }: CardStartProps) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  return (
    <>
      <CardHead title={title} note={note} />
      <Text style={[styles.big, tabular, ink.text]}>{big}</Text>
      {lines.map(line => (
        <Text key={line} style={[text.small, styles.line, ink.muted]}>
          {line}
        </Text>
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  big: { marginTop: 6, ...face('heavy', 22) },
  line: { marginTop: 2, lineHeight: 17 },
});
