import { apiClient } from '@/api/client';
import { AuthField, FormError } from '@/onboarding/sign-in/AuthField';
import { withInviteNote } from '@/onboarding/sign-in/inviteNote';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { useInviteKind } from '@/onboarding/useInviteKind';
import { PASSWORD_HINT, validatePassword } from '@/session/authRules';

const RULES = { password: validatePassword };

const LEAD =
  'Придумайте пароль для своего аккаунта Vandelorix. После сохранения вы сразу войдёте, а ссылка перестанет работать.';

interface SetupPasswordFormProps {
  setupToken: string;
  /** Empty without an invitation. */
  invite: string;
}

/** Opened by a one-time link, which stands in for a forgotten password. */
export function SetupPasswordForm({ setupToken, invite }: SetupPasswordFormProps) {
  const { typed, field, busy, message, submit } = useSignIn(RULES, 'Не удалось сохранить пароль.');
  const inviteKind = useInviteKind(invite);
  const save = () =>
    void submit(() => apiClient.setupPassword(setupToken, typed.password), { invite });

  return (
    <StepShell
      align="left"
      title="Новый пароль"
      lead={withInviteNote(LEAD, invite, inviteKind)}
      backTo="/onboarding"
      footer={<FormError message={message} />}
      ctaLabel={busy ? 'Сохранение…' : 'Сохранить пароль'}
      ctaDisabled={busy}
      onCta={save}
    >
      <AuthField
        {...field('password')}
        label="Новый пароль"
        password
        autoComplete="new-password"
        returnKeyType="done"
        hint={PASSWORD_HINT}
        onSubmitEditing={save}
      />
    </StepShell>
  );
}
