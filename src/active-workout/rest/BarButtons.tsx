import { memo, type ReactNode, type Ref } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { plainSpaces } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface NextButtonProps extends Pick<PressableProps, 'onFocus' | 'onBlur'> {
  ref?: Ref<ViewInstance>;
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
  ref,
  title,
  detail,
  detailLines,
  arrow,
  label,
  fill,
  ink,
  detailInk = ink,
  children,
  ...press
}: NextButtonProps) {
  const { colors, contrast } = useTheme();
  return (
    <Pressable
      {...press}
      ref={ref}
      accessibilityLabel={plainSpaces(label)}
      pressedLook="filled"
      style={[
        styles.next,
        { backgroundColor: fill },
        contrast === 'high' && [styles.outlined, { borderColor: colors.border }],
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
export const SecondaryButton = memo(function SideButton({
  label,
  spoken,
  onPress,
}: SideButtonProps) {
  const { colors, ink } = useTheme();
  return (
    <Pressable
      accessibilityLabel={spoken}
      onPress={onPress}
      pressedLook="card"
      style={[styles.side, { backgroundColor: colors.panelSoft, borderColor: colors.border }]}
    >
      <Text numberOfLines={1} maxFontSizeMultiplier={1.5} style={[styles.sideLabel, ink.text]}>
        {label}
      </Text>
    </Pressable>
  );
});

export function BarRow({ children }: { children: ReactNode }) {
  return <View style={styles.row}>{children}</View>;
}

const styles = StyleSheet.create({
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'stretch', gap: 8 },
  next: {
    ...centred,
    flex: 1,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: 30,
    overflow: 'hidden',
  },
  outlined: { borderWidth: 1.5 },
  line: { ...inRow, maxWidth: '100%', gap: 4 },
  title: { flexShrink: 1, ...face('heavy', 16) },
  detail: { ...face('semibold', 14), textAlign: 'center' },
  side: { ...centred, minWidth: 108, paddingHorizontal: 14, borderRadius: 30, borderWidth: 1.5 },
  sideLabel: face('bold', 15),
});
