import { useRouter } from 'expo-router';
import { useRef } from 'react';

import { apiClient } from '@/api/client';
import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { typo } from '@/foundation/language/russian';
import { noAnswer } from '@/foundation/store/failures';
import {
  AuthField,
  AuthSwitch,
  EmailField,
  FormError,
  InviteCard,
} from '@/onboarding/sign-in/AuthField';
import { useKeptInvite } from '@/onboarding/sign-in/useKeptInvite';
import { useSignedOutLinkParams } from '@/onboarding/sign-in/useSignedOutLinkParams';
import { useSignIn } from '@/onboarding/sign-in/useSignIn';
import { StepShell } from '@/onboarding/StepShell';
import { showDialog } from '@/platform/dialog';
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

const RULES = { name: validateName, email: validateEmail, password: validatePassword };

/** Follows the questionnaire and keeps its answers. */
export function RegisterScreen() {
  const router = useRouter();
  const { invite: linked } = useSignedOutLinkParams();
  // The invitation of the questionnaire, else the link's.
  const invite = useKeptInvite() || linked;
  /** The address of an attempt without an answer: the account may have been made all the same. */
  const unanswered = useRef('');
  const { typed, field, busy, message, submit } = useSignIn(RULES, 'Не удалось создать аккаунт.');

  async function create(code: string) {
    const email = cleanEmail(typed.email);
    const { password } = typed;
    try {
      return await apiClient.register(cleanName(typed.name), email, password, !code, code);
    } catch (failure) {
      if (noAnswer(failure)) unanswered.current = email;
      if (!isEmailTaken(failure) || unanswered.current !== email) throw failure;
      return await apiClient.login(email, password).catch((refusal: unknown) => {
        throw isWrongCredentials(refusal) ? failure : refusal;
      });
    }
  }

  function register() {
    const options = { invite, newAccount: true };
    const request = () =>
      create(invite).catch(async (failure: unknown) => {
        if (!isDeadInvite(failure) || !(await wantsEmptyDiary())) throw failure;
        options.invite = ''; // Read only once there is an account.
        return create('');
      });
    void submit(request, options);
  }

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
        maxLength={MAX_LENGTH.person}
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

/** An account with a diary of its own can't take over the one that a coach has prepared. */
const wantsEmptyDiary = () =>
  new Promise<boolean>(answer =>
    showDialog({
      title: 'Приглашение не действует',
      message: typo(
        'Оно устарело или уже использовано. Если тренер приготовил вам дневник, попросите у него новую ссылку: к пустому дневнику его потом не подключить.',
      ),
      buttons: [
        { text: 'Отмена', style: 'cancel', onPress: () => answer(false) },
        { text: 'Создать пустой дневник', style: 'destructive', onPress: () => answer(true) },
      ],
    }),
  );
