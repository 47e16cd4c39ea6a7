import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiClient } from '@/api/client';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { AuthField, AuthSwitch, EmailField, FormError } from '@/onboarding/sign-in/AuthField';
import { ForgottenPasswordSheet } from '@/onboarding/sign-in/ForgottenPasswordSheet';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { cleanEmail, validateEmail, withInvite } from '@/session/authRules';
import { resetTo } from '@/session/resetTo';

interface LoginFormProps {
  /** Empty without an invitation. */
  invite: string;
  /** The form stands inside another screen, which goes on itself. */
  onAuthenticated?: () => void;
}

const RULES = { email: validateEmail, password: (text: string) => (text ? '' : 'Введите пароль') };

export function LoginForm({ invite, onAuthenticated }: LoginFormProps) {
  const router = useRouter();
  const { colors } = useTheme();
  const [helpOpen, setHelpOpen] = useState(false);
  const { typed, field, busy, message, submit } = useSignIn(RULES, 'Не удалось войти.');
  const logIn = () =>
    void submit(() => apiClient.login(cleanEmail(typed.email), typed.password), {
      invite,
      onAuthenticated,
    });

  return (
    <StepShell
      align="left"
      title="Вход"
      lead={leadFor(invite, onAuthenticated !== undefined)}
      backTo={withInvite('/onboarding', invite)}
      footer={<FormError message={message} />}
      ctaLabel={busy ? 'Вход…' : 'Войти'}
      ctaDisabled={busy}
      onCta={logIn}
      below={
        <AuthSwitch
          text="Нет аккаунта?"
          action="Создать"
          onPress={() => resetTo(router, withInvite('/onboarding', invite))}
        />
      }
    >
      <EmailField {...field('email')} />
      <AuthField
        {...field('password')}
        label="Пароль"
        password
        autoComplete="current-password"
        returnKeyType="go"
        onSubmitEditing={logIn}
      />
      <Button
        kind="quiet"
        label="Забыли пароль?"
        ink={colors.muted}
        onPress={() => setHelpOpen(true)}
        style={styles.help}
      />
      <ForgottenPasswordSheet visible={helpOpen} onClose={() => setHelpOpen(false)} />
    </StepShell>
  );
}

function leadFor(invite: string, inShare: boolean): string {
  if (inShare) return 'Войдите, чтобы открыть тренировку по ссылке.';
  if (invite) return 'Войдите, и дневник подключится к тренеру по приглашению.';
  return 'Войдите с почтой, которую указали при регистрации.';
}

const styles = StyleSheet.create({ help: { alignSelf: 'flex-start' } });
