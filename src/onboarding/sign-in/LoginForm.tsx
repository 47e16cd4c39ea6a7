import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiClient } from '@/api/client';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import type { InviteKindOrExpired } from '@/onboarding/inviteKindStore';
import { claimDraft, saveDraft } from '@/onboarding/onboardingDraftStore';
import { AuthField, AuthSwitch, EmailField, FormError } from '@/onboarding/sign-in/AuthField';
import { ForgottenPasswordSheet } from '@/onboarding/sign-in/ForgottenPasswordSheet';
import { withInviteNote } from '@/onboarding/sign-in/inviteNote';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { useInviteKind } from '@/onboarding/useInviteKind';
import { cleanEmail, validateEmail, withInvite } from '@/session/authRules';
import { resetTo } from '@/session/resetTo';

interface LoginFormProps {
  /** Empty without an invitation. */
  invite: string;
  /** The token of a shared workout that a new account is to open. */
  share?: string;
  /** The last session has ended without the person's doing. */
  again?: boolean;
  /** The form stands inside another screen, which goes on itself. */
  onAuthenticated?: () => void;
}

const RULES = { email: validateEmail, password: (text: string) => (text ? '' : 'Введите пароль') };

const AGAIN = 'Вход на этом устройстве завершился. Войдите ещё раз: всё записанное сохранено.';

export function LoginForm({ invite, share, again = false, onAuthenticated }: LoginFormProps) {
  const router = useRouter();
  const { colors } = useTheme();
  const [helpOpen, setHelpOpen] = useState(false);
  const { typed, field, busy, message, submit } = useSignIn(RULES, 'Не удалось войти.');
  const logIn = () =>
    void submit(() => apiClient.login(cleanEmail(typed.email), typed.password), {
      invite,
      onAuthenticated,
    });

  const inviteKind = useInviteKind(invite);

  function register() {
    if (share) {
      // Puts aside what an earlier account has left, so that the link isn't added to that.
      void claimDraft(null);
      void saveDraft({ share });
    }
    resetTo(router, withInvite('/onboarding', invite));
  }

  return (
    <StepShell
      align="left"
      title="Вход"
      lead={leadFor(invite, inviteKind, again, onAuthenticated !== undefined)}
      backTo={withInvite('/onboarding', invite)}
      footer={<FormError message={message} />}
      ctaLabel={busy ? 'Вход…' : 'Войти'}
      ctaDisabled={busy}
      onCta={logIn}
      below={<AuthSwitch text="Нет аккаунта?" action="Создать" onPress={register} />}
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

function leadFor(
  invite: string,
  kind: InviteKindOrExpired | null,
  again: boolean,
  inShare: boolean,
): string {
  if (again) return withInviteNote(AGAIN, invite, kind);
  if (inShare) return withInviteNote('Войдите, чтобы открыть тренировку по ссылке.', invite, kind);
  if (kind === 'athlete') return 'Войдите, и дневник подключится к тренеру по приглашению.';
  if (invite && kind !== 'over') return 'Войдите, чтобы принять приглашение.';
  return 'Войдите с почтой, которую указали при регистрации.';
}

const styles = StyleSheet.create({ help: { alignSelf: 'flex-start' } });
