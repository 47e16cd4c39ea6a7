import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import type { FigureFills } from '@/foundation/figure/figureFills';
import { useTextScale } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Text, type TextProps } from '@/foundation/ui/Text';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { HeroButton, HeroTag, HeroTextButton } from '@/home/hero/HeroCard';
import { freshMusclesText, READ_ONLY_TEXT } from '@/home/hero/heroTexts';
import Svg, { Circle, Path } from '@/platform/svg';
import { useBodySex } from '@/session/useBodySex';
import type { RecoverySummary } from '@/training-data/readiness';

interface HeroFigureProps {
  fills: FigureFills;
  label?: string;
}

export function HeroFigure({ fills, label }: HeroFigureProps) {
  const { colors, radius } = useTheme();
  const sex = useBodySex();
  const small = useIsCrowded();
  return (
    <View
      style={[
        small ? styles.smallSlot : styles.slot,
        { backgroundColor: colors.heroFigureTile, borderRadius: radius.md },
      ]}
    >
      <BodyFigure
        fills={fills}
        sex={sex}
        height={small ? 64 : 72}
        gap={4}
        idle={colors.heroFigureIdle}
        off={colors.heroFigureIdle}
        accessibilityLabel={label}
      />
    </View>
  );
}

/** Texts, with the figure before them, or above where long words would not fit beside it. */
export function HeroRow({ figure, children }: { figure: ReactNode; children: ReactNode }) {
  const longWord = { flexBasis: LONG_WORD * useTextScale('heading') };
  return (
    <View style={styles.row}>
      {figure}
      <View style={[styles.beside, longWord]}>{children}</View>
    </View>
  );
}

interface HeroHeadProps {
  tag: string;
  figure: ReactNode;
  /** The width of what should stay on one line, at the usual size. */
  longest?: number;
  children?: ReactNode;
}

/** The top of a card in large text. Texts beside the figure bring the button into sight on small phones. */
export function HeroHead({ tag, figure, longest = LONG_WORD, children }: HeroHeadProps) {
  const { isWide, contentWidth } = useFoldLayout();
  const words = Math.max(longest * useTextScale('heading'), LONG_FACT * useTextScale());
  const isRoomy = contentWidth / (isWide ? 2 : 1) >= words + FIGURE_AND_EDGES;
  return (
    <>
      <View style={styles.head}>
        <View style={styles.headTexts}>
          <HeroTag>{tag}</HeroTag>
          {isRoomy && children}
        </View>
        {figure}
      </View>
      {!isRoomy && children && <View>{children}</View>}
    </>
  );
}

/** The widths of the longest word of a title, and of a fact with its number, at the usual size. */
const LONG_WORD = 138;
const LONG_FACT = 112;
const FIGURE_AND_EDGES = 158;

export function HeroTitle({ children }: { children: ReactNode }) {
  const { ink } = useTheme();
  return <Text style={[styles.title, ink.heroText]}>{children}</Text>;
}

export function HeroLine(props: Omit<TextProps, 'style'>) {
  const { ink } = useTheme();
  return <Text {...props} style={[styles.line, ink.heroMuted]} />;
}

interface HeroActionsProps {
  busy?: boolean;
  onStart: () => void;
  other?: string;
  onOther: () => void;
  /** Stands under the start button. */
  children?: ReactNode;
}

/** The main button of a card that offers a workout, and the way to another one. */
export function HeroActions(props: HeroActionsProps) {
  const { busy = false, onStart, other = 'Другая тренировка', onOther, children } = props;
  return (
    <View style={styles.actions}>
      <HeroButton label={busy ? 'Открытие…' : 'Начать'} disabled={busy} onPress={onStart} />
      {children}
      <HeroTextButton label={other} onPress={onOther} />
    </View>
  );
}

/** Stands for the buttons where the diary may only be looked at. */
export const ReadOnly = () => <HeroLine>{READ_ONLY_TEXT}</HeroLine>;

/** What has rested and what still rests. */
export function ReadinessLines({ summary }: { summary: RecoverySummary }) {
  const { colors } = useTheme();
  const { fresh, resting } = summary;
  return (
    <View style={styles.readiness}>
      {fresh.length > 0 && (
        <ReadinessLine icon={<CheckIcon size={24} color={colors.heroLoadReady} />}>
          {`Готовы: ${freshMusclesText(summary)}`}
        </ReadinessLine>
      )}
      {resting.length > 0 && (
        <ReadinessLine icon={<HalfRested />}>{`Отдыхают: ${resting.join(', ')}`}</ReadinessLine>
      )}
    </View>
  );
}

function ReadinessLine({ icon, children }: { icon: ReactNode; children: string }) {
  const { ink } = useTheme();
  const besideFirstLine = { height: styles.readinessText.lineHeight * useTextScale() };
  return (
    <View style={styles.readinessLine}>
      <View aria-hidden style={[styles.icon, besideFirstLine]}>
        {icon}
      </View>
      <Text style={[styles.readinessText, ink.heroText]}>{children}</Text>
    </View>
  );
}

function HalfRested() {
  const { heroLoadAlmost } = useTheme().colors;
  return (
    <Svg width={24} height={24} viewBox="0 0 24 24">
      <Circle cx={12} cy={12} r={8.5} fill="none" stroke={heroLoadAlmost} strokeWidth={3} />
      <Path d="M12 3.5a8.5 8.5 0 0 0 0 17z" fill={heroLoadAlmost} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  slot: { ...centred, width: 88, height: 84 },
  smallSlot: { ...centred, width: 80, height: 68 },
  row: { ...inRow, flexWrap: 'wrap', gap: 14 },
  beside: { flexGrow: 1, flexShrink: 1, minWidth: 0, gap: 4 },
  head: { ...inRow, gap: 12 },
  headTexts: { flex: 1, minWidth: 0, gap: 2 },
  title: { ...face('heavy', 22), letterSpacing: -0.3 },
  line: face('regular', 15),
  actions: { gap: 4, marginBottom: -8 },
  readiness: { gap: 8 },
  readinessLine: { flexDirection: 'row', gap: 10 },
  icon: { justifyContent: 'center' },
  readinessText: { flex: 1, ...face('semibold', 16) },
});
