import { useLocalSearchParams } from 'expo-router';

import { LoginForm } from '@/onboarding/sign-in/LoginForm';
import { SetupPasswordForm } from '@/onboarding/sign-in/SetupPasswordForm';
import { useAuthLinkParams } from '@/session/useAuthLinkParams';

export function LoginScreen() {
  const { ended } = useLocalSearchParams<{ ended?: string }>();
  const { invite, setup } = useAuthLinkParams();
  return setup ? (
    <SetupPasswordForm setupToken={setup} />
  ) : (
    <LoginForm invite={invite} again={ended !== undefined} />
  );
}
