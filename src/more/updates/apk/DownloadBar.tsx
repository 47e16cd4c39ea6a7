import { StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';

interface DownloadBarProps {
  /** What a screen reader calls it. */
  label: string;
  /** Whole, from 0 to 100. */
  percent: number;
}

export function DownloadBar({ label, percent }: DownloadBarProps) {
  const { colors, contrast } = useTheme();
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={[
        styles.track,
        { backgroundColor: contrast === 'high' ? colors.selectedFill : colors.border },
      ]}
    >
      <View
        style={[styles.fill, { width: `${percent}%`, backgroundColor: colors.primaryButton }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 6, marginTop: 6, borderRadius: 3, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 3 },
});
