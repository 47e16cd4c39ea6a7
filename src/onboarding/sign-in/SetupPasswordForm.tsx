import { useState } from 'react';

import { apiClient } from '@/api/client';
import { AuthField, FormError } from '@/onboarding/sign-in/AuthField';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { PASSWORD_HINT, validatePassword } from '@/session/authRules';

/** Opened by a one-time link, which stands in for a forgotten password. */
export function SetupPasswordForm({ setupToken }: { setupToken: string }) {
  const [password, setPassword] = useState('');
  const [error, setError] = useState('');
  const { busy, message, clearMessage, submit } = useSignIn('Не удалось сохранить пароль.');

  function save() {
    const check = () => {
      const fault = validatePassword(password);
      setError(fault);
      return !fault;
    };
    submit(check, () => apiClient.setupPassword(setupToken, password));
  }

  return (
    <StepShell
      align="left"
      title="Новый пароль"
      lead="Придумайте пароль для своего аккаунта Vandelorix. После сохранения вы сразу войдёте, а ссылка перестанет работать."
      backTo="/onboarding"
      footer={<FormError message={message} />}
      ctaLabel={busy ? 'Сохранение…' : 'Сохранить пароль'}
      ctaDisabled={busy}
      onCta={save}
    >
      <AuthField
        label="Новый пароль"
        password
        autoComplete="new-password"
        returnKeyType="done"
        hint={PASSWORD_HINT}
        error={error}
        value={password}
        onChangeText={text => {
          setPassword(text);
          setError('');
          clearMessage();
        }}
        onSubmitEditing={save}
      />
    </StepShell>
  );
}
