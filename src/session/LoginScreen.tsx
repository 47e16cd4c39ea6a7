import { useAuthLinkParams } from '@/more/useAuthLinkParams';
import { LoginForm } from '@/session/LoginForm';
import { SetupPasswordForm } from '@/session/SetupPasswordForm';

export function LoginScreen() {
  const { invite, setup } = useAuthLinkParams();
  return setup ? <SetupPasswordForm setupToken={setup} /> : <LoginForm invite={invite} />;
}
