import type { Href } from 'expo-router';
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';
import { SafeAreaView } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { TopBar, type TopBarProps } from '@/foundation/ui/TopBar';
import { useGoBack } from '@/foundation/useGoBack';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { usePreparedPage } from '@/onboarding/usePreparedPage';
import { STEP_COUNT } from '@/training-data/goals/questionnaire';
import { PrimaryPill } from '@/workout-ui/WorkoutAtoms';

interface StepShellProps {
  /** From 1; without it there is no progress bar. */
  step?: number;
  title: string;
  lead?: string;
  /** Where the back button leads when no screen lies under this one. */
  backTo: Href;
  /** The page that most people go on to. */
  next?: Href;
  onSkip?: () => void;
  ctaLabel?: string;
  ctaDisabled?: boolean;
  onCta: () => void;
  /** Above the title. */
  top?: ReactNode;
  /** Above the main button. */
  footer?: ReactNode;
  below?: ReactNode;
  align?: 'center' | 'left';
  children?: ReactNode;
}

/** The frame of the questionnaire's pages and of the sign-in screens. */
export function StepShell({
  step,
  title,
  lead,
  backTo,
  next,
  onSkip,
  ctaLabel = 'Продолжить',
  ctaDisabled = false,
  onCta,
  top,
  footer,
  below,
  align = 'center',
  children,
}: StepShellProps) {
  const { colors } = useTheme();
  const styles = useOnboardingStyles();
  const left = align === 'left' && styles.alignLeft;
  return (
    <SafeAreaView style={styles.screen}>
      <KeyboardAvoidingView behavior="padding" style={styles.flex}>
        <StepBar
          backTo={backTo}
          right={
            onSkip && <Button kind="quiet" label="Пропустить" ink={colors.muted} onPress={onSkip} />
          }
        >
          {step && <StepTrack step={step} />}
        </StepBar>
        {next && <PreparedPage next={next} />}
        <ScrollView
          keyboardShouldPersistTaps="handled"
          style={styles.flex}
          contentContainerStyle={styles.scroll}
        >
          {step && <Text style={styles.stepLabel}>{stepText(step)}</Text>}
          {top && <View style={styles.top}>{top}</View>}
          <Text
            accessibilityRole="header"
            style={[styles.title, !step && !top && styles.titleAlone, left]}
          >
            {title}
          </Text>
          {lead && <Text style={[styles.lead, left]}>{typo(lead)}</Text>}
          <View style={styles.body}>{children}</View>
        </ScrollView>
        <View style={styles.footer}>
          {footer}
          <PrimaryPill label={ctaLabel} disabled={ctaDisabled} onPress={onCta} />
          {below}
        </View>
      </KeyboardAvoidingView>
    </SafeAreaView>
  );
}

interface StepBarProps extends Pick<TopBarProps, 'children' | 'right'> {
  backTo: Href;
}

/** The router's part of the page, which alone is drawn again when the page is shown. */
function StepBar({ backTo, ...bar }: StepBarProps) {
  return <TopBar onBack={useGoBack(backTo)} {...bar} />;
}

function PreparedPage({ next }: { next: Href }) {
  usePreparedPage(next);
  return null;
}

const stepText = (step: number) => `Шаг ${step} из ${STEP_COUNT}`;

function StepTrack({ step }: { step: number }) {
  const styles = useOnboardingStyles();
  return (
    <View
      role="progressbar"
      aria-label={stepText(step)}
      aria-valuemin={0}
      aria-valuemax={STEP_COUNT}
      aria-valuenow={step}
      style={styles.track}
    >
      <View style={[styles.fill, { width: `${Math.round((step / STEP_COUNT) * 100)}%` }]} />
    </View>
  );
}
