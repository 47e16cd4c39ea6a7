import { useRouter } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { apiClient } from '@/api/client';
import { LONGEST } from '@/foundation/language/longest';
import { noAnswer } from '@/foundation/store/failures';
import { loadDraft, openInvite, saveDraft } from '@/onboarding/onboardingDraftStore';
import {
  AuthField,
  AuthSwitch,
  EmailField,
  FormError,
  InviteCard,
} from '@/onboarding/sign-in/AuthField';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { isDeadInvite, isEmailTaken, isWrongCredentials } from '@/session/authErrors';
import {
  cleanEmail,
  cleanName,
  PASSWORD_HINT,
  validateEmail,
  validateName,
  validatePassword,
  withInvite,
} from '@/session/authRules';
import { useAuthLinkParams } from '@/session/useAuthLinkParams';

const RULES = { name: validateName, email: validateEmail, password: validatePassword };

/** Follows the questionnaire and keeps its answers. */
export function RegisterScreen() {
  const router = useRouter();
  const { invite, forgetInvite } = useInvite();
  /** The address of an attempt without an answer: the account may have been made all the same. */
  const unanswered = useRef('');
  const { typed, field, busy, message, submit } = useSignIn(RULES, 'Не удалось создать аккаунт.');

  async function request() {
    const email = cleanEmail(typed.email);
    const { password } = typed;
    try {
      return await apiClient.register(cleanName(typed.name), email, password, !invite, invite);
    } catch (failure) {
      if (isDeadInvite(failure)) forgetInvite();
      if (noAnswer(failure)) unanswered.current = email;
      if (!isEmailTaken(failure) || unanswered.current !== email) throw failure;
      return await apiClient.login(email, password).catch((refusal: unknown) => {
        throw isWrongCredentials(refusal) ? failure : refusal;
      });
    }
  }
  const register = () => void submit(request, { invite, newAccount: true });

  return (
    <StepShell
      align="left"
      top={invite ? <InviteCard invite={invite} /> : undefined}
      title="Сохраните дневник"
      lead="Ответы и тренировки привяжутся к аккаунту и не потеряются при смене телефона."
      backTo="/onboarding/done"
      footer={<FormError message={message} />}
      ctaLabel={busy ? 'Создаём аккаунт…' : 'Создать аккаунт и начать'}
      ctaDisabled={busy}
      onCta={register}
      below={
        <AuthSwitch
          text="Уже есть аккаунт?"
          action="Войти"
          onPress={() => router.push(withInvite('/login', invite))}
        />
      }
    >
      <AuthField
        {...field('name')}
        label="Имя"
        autoCapitalize="words"
        autoComplete="name"
        maxLength={LONGEST.person}
      />
      <EmailField {...field('email')} />
      <AuthField
        {...field('password')}
        label="Пароль"
        password
        autoComplete="new-password"
        returnKeyType="done"
        hint={PASSWORD_HINT}
        onSubmitEditing={register}
      />
    </StepShell>
  );
}

/** The invitation of the questionnaire, else the link's. */
function useInvite() {
  const { invite: linked } = useAuthLinkParams();
  const [kept, setKept] = useState('');
  const [dead, setDead] = useState('');
  useEffect(() => void loadDraft().then(draft => setKept(openInvite(draft))), []);
  const invite = [kept, linked].find(code => code && code !== dead) ?? '';
  /** A code that is no longer valid would make every later attempt on this phone fail. */
  const forgetInvite = () => {
    setKept('');
    setDead(invite);
    void saveDraft({ invite: undefined });
  };
  return { invite, forgetInvite };
}
