import type { Href } from 'expo-router';
import type { ReactNode, Ref } from 'react';
import { ScrollView, type ScrollViewInstance, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { AboveKeyboard } from '@/foundation/ui/AboveKeyboard';
import { Button } from '@/foundation/ui/Button';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Text } from '@/foundation/ui/Text';
import { TopBar } from '@/foundation/ui/TopBar';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useGoBack } from '@/foundation/useGoBack';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { nextFieldProps } from '@/platform/fieldFocus';
import { STEP_COUNT } from '@/training-data/goals/questionnaire';

interface StepShellProps {
  /** From 1; without it there is no progress bar. */
  step?: number;
  title: string;
  lead?: string;
  /** Where the back button leads when no screen lies under this one. */
  backTo: Href;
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
  /** What scrolls above the main button. */
  column?: Ref<ScrollViewInstance>;
  children?: ReactNode;
}

/** The frame of the questionnaire's pages and of the sign-in screens. */
export function StepShell({
  step,
  title,
  lead,
  backTo,
  onSkip,
  ctaLabel = 'Продолжить',
  ctaDisabled = false,
  onCta,
  top,
  footer,
  below,
  align = 'center',
  column,
  children,
}: StepShellProps) {
  const { colors } = useTheme();
  const styles = useOnboardingStyles();
  const goBack = useGoBack(backTo);
  const left = align === 'left' && styles.alignLeft;
  const { isWide, isLow } = useFoldLayout();
  // On a tablet the button stands right below a short form, and not far down.
  const isShort = isWide && !step;
  const foot = (
    <View style={isLow ? styles.body : styles.footer}>
      {footer}
      <PrimaryPill label={ctaLabel} disabled={ctaDisabled} onPress={onCta} />
      {below}
    </View>
  );
  return (
    <SafeAreaView style={styles.screen}>
      <AboveKeyboard style={styles.flex}>
        <TopBar
          onBack={goBack}
          right={
            onSkip && <Button kind="quiet" label="Пропустить" ink={colors.muted} onPress={onSkip} />
          }
        >
          {step && <StepTrack step={step} />}
        </TopBar>
        <ScrollView
          ref={column}
          keyboardShouldPersistTaps="handled"
          style={isShort ? shortBody : styles.flex}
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
          <View {...nextFieldProps} style={styles.body}>
            {children}
          </View>
          {/* On a phone on its side it would leave a field no room above the keyboard. */}
          {isLow && foot}
        </ScrollView>
        {!isLow && foot}
      </AboveKeyboard>
    </SafeAreaView>
  );
}

const shortBody = { flexGrow: 0 } as const;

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
