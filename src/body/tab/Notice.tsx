import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface NoticeProps {
  text: string;
  tone?: 'plain' | 'worse';
}

/** One line that says what has just happened. */
export function Notice({ text, tone = 'plain' }: NoticeProps) {
  const { ink } = useTheme();
  const styles = useProgressStyles();
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.body, tone === 'worse' && ink.worse]}>
      {text}
    </Text>
  );
}
