import { useLocalSearchParams } from 'expo-router';

import { LoginForm } from '@/onboarding/sign-in/LoginForm';
import { SetupPasswordForm } from '@/onboarding/sign-in/SetupPasswordForm';
import { useSignInLink } from '@/onboarding/sign-in/useSignInLink';

export function LoginScreen() {
  const { ended } = useLocalSearchParams<{ ended?: string }>();
  const { invite, setup } = useSignInLink();
  return setup ? (
    <SetupPasswordForm setupToken={setup} />
  ) : (
    <LoginForm invite={invite} again={ended !== undefined} />
  );
}
