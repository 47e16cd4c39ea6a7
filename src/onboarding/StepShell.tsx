import { type Href, useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';
import { SafeAreaView } from 'react-native-safe-area-context';

import { Chevron } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { STEP_COUNT } from '@/training-data/goals/questionnaire';
import { PrimaryPill } from '@/workout-ui/WorkoutAtoms';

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
  children,
}: StepShellProps) {
  const styles = useOnboardingStyles();
  const left = align === 'left' && styles.alignLeft;
  return (
    <SafeAreaView style={styles.screen}>
      <KeyboardAvoidingView behavior="padding" style={styles.flex}>
        <View style={styles.header}>
          <BackButton backTo={backTo} />
          {step ? <StepTrack step={step} /> : <View style={styles.flex} />}
          {onSkip && <SkipButton onPress={onSkip} />}
        </View>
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
          {lead && <Text style={[styles.lead, left]}>{lead}</Text>}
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

const stepText = (step: number) => `Шаг ${step} из ${STEP_COUNT}`;

function BackButton({ backTo }: { backTo: Href }) {
  const styles = useOnboardingStyles();
  const router = useRouter();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="Назад"
      hitSlop={8}
      onPress={() => (router.canGoBack() ? router.back() : router.replace(backTo))}
      style={({ pressed }) => [styles.back, pressed && styles.pressed]}
    >
      <View style={{ transform: [{ scaleX: -1 }] }}>
        <Chevron size={24} />
      </View>
    </Pressable>
  );
}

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

function SkipButton({ onPress }: { onPress: () => void }) {
  const styles = useOnboardingStyles();
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [styles.skip, pressed && styles.pressed]}
    >
      <Text style={styles.skipText}>Пропустить</Text>
    </Pressable>
  );
}
