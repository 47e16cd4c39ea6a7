import { useRouter } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance } from 'react-native';

import { apiClient } from '@/api/client';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { AuthField, AuthSwitch, EmailField, FormError } from '@/onboarding/sign-in/AuthField';
import { ForgottenPasswordSheet } from '@/onboarding/sign-in/ForgottenPasswordSheet';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { isWrongCredentials } from '@/session/authErrors';
import { cleanEmail, validateEmail, withInvite } from '@/session/authRules';
import { resetTo } from '@/session/resetTo';

interface LoginFormProps {
  /** Empty without an invitation. */
  invite: string;
  /** The form stands inside another screen, which goes on itself. */
  onAuthenticated?: () => void;
}

const WRONG = 'Неверная почта или пароль';

export function LoginForm({ invite, onAuthenticated }: LoginFormProps) {
  const router = useRouter();
  const { colors } = useTheme();
  const emailInput = useRef<TextInputInstance>(null);
  const passwordInput = useRef<TextInputInstance>(null);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [errors, setErrors] = useState({ email: '', password: '' });
  const [helpOpen, setHelpOpen] = useState(false);
  const { busy, message, clearMessage, submit } = useSignIn('Не удалось войти.');

  function logIn() {
    const check = () => {
      const found = { email: validateEmail(email), password: password ? '' : 'Введите пароль' };
      setErrors(found);
      if (found.email) emailInput.current?.focus();
      else if (found.password) passwordInput.current?.focus();
      return !found.email && !found.password;
    };
    const isShown = (failure: unknown) => {
      const wrong = isWrongCredentials(failure);
      if (wrong) {
        setErrors({ email: '', password: WRONG });
        passwordInput.current?.focus();
      }
      return wrong;
    };
    const request = () => apiClient.login(cleanEmail(email), password);
    submit(check, request, { invite, onAuthenticated }, isShown);
  }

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
      <EmailField
        ref={emailInput}
        error={errors.email}
        value={email}
        onChangeText={text => {
          setEmail(text);
          setErrors({ email: '', password: errors.password === WRONG ? '' : errors.password });
          clearMessage();
        }}
        onSubmitEditing={() => passwordInput.current?.focus()}
      />
      <AuthField
        ref={passwordInput}
        label="Пароль"
        password
        autoComplete="current-password"
        returnKeyType="go"
        error={errors.password}
        value={password}
        onChangeText={text => {
          setPassword(text);
          setErrors({ ...errors, password: '' });
          clearMessage();
        }}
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

const styles = StyleSheet.create({
  help: { alignSelf: 'flex-start' },
});
