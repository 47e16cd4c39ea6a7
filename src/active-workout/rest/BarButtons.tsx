import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { spaced } from '@/foundation/language/russian';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface NextButtonProps {
  title: string;
  detail: string | null;
  detailLines?: number;
  arrow: boolean;
  label: string;
  fill: string;
  ink: string;
  detailInk?: string;
  onPress: () => void;
  /** Lies under the words. */
  children?: ReactNode;
}

/** The large button that goes on to the next set. */
export function NextButton({
  title,
  detail,
  detailLines,
  arrow,
  label,
  fill,
  ink,
  detailInk = ink,
  onPress,
  children,
}: NextButtonProps) {
  const { colors, contrast } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={spaced(label)}
      onPress={onPress}
      style={({ pressed }) => [
        styles.next,
        { backgroundColor: fill },
        contrast === 'high' && [styles.outlined, { borderColor: colors.border }],
        pressed && styles.pressedNext,
      ]}
    >
      {children}
      <View style={styles.line}>
        <Text
          adjustsFontSizeToFit
          minimumFontScale={0.75}
          numberOfLines={1}
          maxFontSizeMultiplier={1.5}
          style={[styles.title, { color: ink }]}
        >
          {title}
        </Text>
        {arrow && <LineIcon path="M4 12h15M13 6l6 6-6 6" color={ink} size={18} stroke={2.6} />}
      </View>
      {detail ? (
        <Text
          numberOfLines={detailLines}
          maxFontSizeMultiplier={1.5}
          style={[styles.detail, tabular, { color: detailInk }]}
        >
          {detail}
        </Text>
      ) : null}
    </Pressable>
  );
}

interface SideButtonProps {
  label: string;
  spoken: string;
  onPress: () => void;
}

/** Moves on to the next exercise, or ends the workout. */
export function SideButton({ label, spoken, onPress }: SideButtonProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={spoken}
      onPress={onPress}
      style={({ pressed }) => [
        styles.side,
        { backgroundColor: colors.panelSoft, borderColor: colors.border },
        pressed && styles.pressed,
      ]}
    >
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.5}
        style={[styles.sideLabel, { color: colors.text }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

export function BarRow({ children }: { children: ReactNode }) {
  return <View style={styles.row}>{children}</View>;
}

const styles = StyleSheet.create({
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'stretch', gap: 8 },
  next: {
    flex: 1,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 30,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  outlined: { borderWidth: 1.5 },
  line: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 4 },
  title: { flexShrink: 1, fontFamily: fonts.heavy, fontSize: 16, lineHeight: 22 },
  detail: { fontFamily: fonts.semibold, fontSize: 14, lineHeight: 19, textAlign: 'center' },
  side: {
    minWidth: 108,
    paddingHorizontal: 14,
    borderRadius: 30,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sideLabel: { fontFamily: fonts.bold, fontSize: 15, lineHeight: 21 },
  pressedNext: { opacity: 0.88 },
  pressed: { opacity: 0.7 },
});
