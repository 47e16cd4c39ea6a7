import { StyleSheet } from 'react-native';

import { CoachInvitePanel } from '@/coach/invites/CoachInvitePanel';
import { typo } from '@/foundation/language/russian';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import type { useCoachCode } from '@/onboarding/steps/role/useCoachCode';
import { useOnboarding } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';

type ConnectCoachProps = ReturnType<typeof useCoachCode> & { onSubmit: () => void };

/** How somebody with a coach gets connected. */
export function ConnectCoach({ onSubmit, ...coachCode }: ConnectCoachProps) {
  const styles = useOnboardingStyles();
  const selfProfile = useOnboarding(state => state.selfProfile);
  if (coachCode.invited) {
    return (
      <Text style={styles.note}>
        {typo(
          coachCode.inviteKind === 'athlete'
            ? 'После регистрации тренер получит доступ к дневнику.'
            : 'Приглашение сработает после регистрации.',
        )}
      </Text>
    );
  }
  return (
    <>
      {coachCode.hasDiary && selfProfile && (
        <CoachInvitePanel
          outlined
          profileId={selfProfile.id}
          intro={typo(
            'Пригласите тренера: отправьте ему ссылку, и он увидит ваш дневник. Отключить тренера можно в «Ещё» → «Мой тренер».',
          )}
        />
      )}
      {coachCode.asksCode ? (
        <CodeField {...coachCode} onSubmit={onSubmit} />
      ) : (
        <Pressable onPress={coachCode.askCode} style={own.link}>
          <Text style={[styles.fieldLabel, own.underlined]}>У меня код от тренера</Text>
        </Pressable>
      )}
    </>
  );
}

function CodeField({ code, error, setCode, onSubmit }: ConnectCoachProps) {
  const styles = useOnboardingStyles();
  return (
    <>
      <Text style={styles.fieldLabel}>Код от тренера</Text>
      <TextField
        accessibilityLabel="Код от тренера"
        wrong={error !== ''}
        placeholder="Код приглашения"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="done"
        value={code}
        onChangeText={setCode}
        onSubmitEditing={onSubmit}
      />
      <ErrorText style={styles.error}>{error}</ErrorText>
      <Text style={styles.note}>
        {typo('Тренер увидит ваши тренировки и замеры и сможет назначать тренировки.')}
      </Text>
    </>
  );
}

const own = StyleSheet.create({
  link: { minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start' },
  underlined: { textDecorationLine: 'underline' },
});
