import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Overline } from '@/foundation/ui/Overline';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

/** The layout that all coach screens share; colours come from the theme. */
export const coachStyles = StyleSheet.create({
  root: { flex: 1 },
  content: { gap: 12, paddingHorizontal: 20, paddingTop: 12 },
  footer: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    gap: 8,
    paddingHorizontal: 20,
    paddingTop: 12,
    borderTopWidth: 1,
  },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  row: { paddingVertical: 12, borderBottomWidth: 1 },
  rowTitle: face('heavy', 15),
  line: face('regular', 13),
  error: face('semibold', 13),
});

export function Header({ title, sub }: { title: string; sub?: string }) {
  const { colors } = useTheme();
  return (
    <View>
      {sub && <Text style={[styles.sub, { color: colors.faint }]}>{sub}</Text>}
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
    </View>
  );
}

interface ChipProps {
  label: string;
  on: boolean;
  onPress: () => void;
  /** One line under the label. */
  hint?: string;
  disabled?: boolean;
}

/** One of several that may be chosen together, such as days or athletes. */
export function Chip({ label, on, onPress, hint, disabled = false }: ChipProps) {
  const { colors } = useTheme();
  const ink = on ? colors.background : colors.text;
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={hint ? `${label}, ${hint}` : label}
      aria-checked={on}
      disabled={disabled}
      pressedLook="card"
      onPress={onPress}
      style={[
        styles.chip,
        on
          ? { backgroundColor: colors.text, borderColor: colors.text }
          : { borderColor: colors.border },
        disabled && styles.disabled,
      ]}
    >
      <Text style={[styles.chipLabel, { color: ink }]}>{on ? `✓ ${label}` : label}</Text>
      {hint && (
        <Text numberOfLines={1} style={[styles.hint, { color: on ? ink : colors.muted }]}>
          {hint}
        </Text>
      )}
    </Pressable>
  );
}

interface PrimaryButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  busy?: boolean;
}

/** The main action of a coach screen. */
export function PrimaryButton(props: PrimaryButtonProps) {
  const { colors } = useTheme();
  const looks = !props.disabled && { fill: colors.text, ink: colors.background };
  return <Button {...props} {...looks} busyLabel="Сохраняем…" style={styles.primary} />;
}

export function LinkButton({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Button kind="outlined" size="small" label={label} onPress={onPress} style={styles.link} />
  );
}

export function Section({ label, children }: { label: string; children?: ReactNode }) {
  const { colors } = useTheme();
  return (
    <View style={styles.section}>
      <Overline numberOfLines={undefined} style={[styles.caption, { color: colors.faint }]}>
        {label}
      </Overline>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  title: face('heavy', 22),
  sub: face('semibold', 13),
  chip: {
    maxWidth: '100%',
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderRadius: 22,
  },
  disabled: { opacity: 0.5 },
  chipLabel: face('bold', 14),
  hint: { maxWidth: 140, ...face('regular', 12) },
  primary: { minHeight: 52, width: '100%' },
  // Large words wrap in it.
  link: { flexShrink: 1 },
  section: { gap: 8 },
  caption: face('heavy', 12),
});
