import { Stack, useIsFocused } from 'expo-router';
import { type ReactElement, useLayoutEffect, useState } from 'react';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { createSight } from '@/foundation/store/sight';
import { SightContext } from '@/foundation/store/useInSight';
import { useTheme } from '@/foundation/theme/useTheme';
import { OnboardingProvider } from '@/onboarding/OnboardingProvider';

export function OnboardingLayout() {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  return (
    <OnboardingProvider>
      <Stack
        screenLayout={drawPage}
        screenOptions={({ route }) => ({
          headerShown: false,
          contentStyle: { backgroundColor: colors.background },
          gestureEnabled: route.name !== 'done',
          ...(reduceMotion && { animation: 'fade', animationDuration: 150 }),
        })}
      />
    </OnboardingProvider>
  );
}

const drawPage = ({ children }: { children: ReactElement }) => <Page>{children}</Page>;

/** The questions left behind keep their place and stand still: an answer redraws only its own page. */
function Page({ children }: { children: ReactElement }) {
  const isSeen = useIsFocused();
  const [sight] = useState(createSight);
  useLayoutEffect(() => sight.show(isSeen), [sight, isSeen]);
  return <SightContext value={sight}>{children}</SightContext>;
}
