import { StyleSheet } from 'react-native';

import { CoachInvitePanel } from '@/coach/invites/CoachInvitePanel';
import { typo } from '@/foundation/language/russian';
import { useTouchSize } from '@/foundation/settings/useA11y';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { TextInput } from '@/foundation/ui/TextInput';
import type { useCoachCode } from '@/onboarding/steps/role/useCoachCode';
import { useOnboarding } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';

type CoachConnectionProps = ReturnType<typeof useCoachCode> & { onSubmit: () => void };

/** How somebody with a coach gets connected. */
export function CoachConnection({ onSubmit, ...coachCode }: CoachConnectionProps) {
  const styles = useOnboardingStyles();
  const selfProfile = useOnboarding(state => state.selfProfile);
  if (coachCode.invited) {
    return (
      <Text style={styles.note}>{typo('После регистрации тренер получит доступ к дневнику.')}</Text>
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

function CodeField({ code, error, setCode, onSubmit }: CoachConnectionProps) {
  const { colors } = useTheme();
  const styles = useOnboardingStyles();
  const minHeight = useTouchSize(54);
  return (
    <>
      <Text style={styles.fieldLabel}>Код от тренера</Text>
      <TextInput
        accessibilityLabel="Код от тренера"
        aria-invalid={error !== ''}
        placeholder="Код приглашения"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="done"
        value={code}
        onChangeText={setCode}
        onSubmitEditing={onSubmit}
        style={[
          own.field,
          { minHeight, color: colors.text, backgroundColor: colors.panel },
          { borderColor: error ? colors.danger : colors.border },
        ]}
      />
      {error !== '' && (
        <Text accessibilityLiveRegion="polite" style={styles.error}>
          {error}
        </Text>
      )}
      <Text style={styles.note}>
        {typo('Тренер увидит ваши тренировки и замеры и сможет назначать тренировки.')}
      </Text>
    </>
  );
}

const own = StyleSheet.create({
  field: {
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderWidth: 1.5,
    borderRadius: radius.md,
    fontFamily: fonts.semibold,
    fontSize: 16,
  },
  link: { minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start' },
  underlined: { textDecorationLine: 'underline' },
});
