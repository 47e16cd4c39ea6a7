import { useNavigation, useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Text } from '@/foundation/ui/Text';
import { setPendingFinale } from '@/onboarding/first-week/pendingFinaleStore';
import { InviteCard } from '@/onboarding/sign-in/AuthField';
import { useSignedOutLinkParams } from '@/onboarding/sign-in/useSignedOutLinkParams';
import { useInviteKind } from '@/onboarding/useInviteKind';
import { useOnboarding } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { withInvite } from '@/session/authRules';
import { resetTo } from '@/session/resetTo';
import { stepRoutes } from '@/training-data/goals/questionnaire';

const POINTS = [
  {
    title: 'Подход записывается одним нажатием',
    hint: typo('Вес и повторы сохраняются для следующей тренировки.'),
  },
  { title: 'График силы по каждому упражнению', hint: typo('Расчётный максимум (1ПМ) и рекорды.') },
  { title: 'Замеры InBody', hint: typo('Изменения веса, мышечной массы и процента жира.') },
];

export function WelcomeStep() {
  const router = useRouter();
  const navigation = useNavigation();
  const { colors, ink } = useTheme();
  const styles = useOnboardingStyles();
  const firstLine = 24 * useTextScale();
  const { signedIn, invite: held, declined, ...onboarding } = useOnboarding();
  const { followLink, update, finish, markCompleted } = onboarding;
  const { invite: linked } = useSignedOutLinkParams();
  const [saving, setSaving] = useState(false);
  const invite = signedIn === false && !declined ? held || linked : '';
  const inviteKind = useInviteKind(invite);

  useEffect(() => {
    if (signedIn === false && linked) void followLink(linked);
  }, [signedIn, linked, followLink]);

  async function setUpLater() {
    setSaving(true);
    await finish();
    resetTo(router, '/workout');
  }

  async function registerCoach() {
    update({ role: 'coach' });
    markCompleted();
    await setPendingFinale({ save: false, role: 'coach' });
    if (navigation.isFocused()) router.push('/register');
  }

  function start() {
    if (signedIn === null || !navigation.isFocused()) return;
    // An invitation answers the first question, and a coach needs no other.
    if (inviteKind === 'coach') return void registerCoach();
    if (inviteKind === 'athlete') update({ role: 'coached' });
    router.push(inviteKind === 'athlete' ? stepRoutes.sex : stepRoutes.role);
  }

  const other = signedIn
    ? {
        label: saving ? 'Сохранение…' : 'Настроить позже',
        disabled: saving,
        onPress: () => void setUpLater(),
      }
    : {
        label: 'Уже есть аккаунт — войти',
        onPress: () => router.push(withInvite('/login', invite)),
      };

  return (
    <SafeAreaView style={styles.screen}>
      <ScrollView style={styles.flex} contentContainerStyle={own.content}>
        {invite ? <InviteCard invite={invite} /> : null}
        <Image
          source={require('../../../assets/welcome-icon.png')}
          accessibilityIgnoresInvertColors
          aria-hidden
          style={own.icon}
        />
        <Text accessibilityRole="header" style={[styles.title, styles.alignLeft, own.title]}>
          {typo('Дневник тренировок и замеров InBody')}
        </Text>
        {POINTS.map(({ title, hint }) => (
          <View key={title} style={own.point}>
            <View style={[own.mark, { height: firstLine }]}>
              <View style={[own.dot, { backgroundColor: colors.primaryButton }]} />
            </View>
            <View style={own.words}>
              <Text style={[own.pointTitle, ink.text]}>{title}</Text>
              <Text style={[own.pointHint, ink.muted]}>{hint}</Text>
            </View>
          </View>
        ))}
      </ScrollView>
      <View style={styles.footer}>
        <PrimaryPill label="Начать" disabled={saving} onPress={start} />
        <Button {...other} kind="quiet" ink={colors.muted} />
      </View>
    </SafeAreaView>
  );
}

const own = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center', padding: spacing.lg, gap: spacing.lg },
  icon: { width: 72, height: 72, borderRadius: 18 },
  title: { marginTop: 0, marginBottom: spacing.xs },
  point: { flexDirection: 'row', gap: spacing.md },
  mark: { justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
  words: { flex: 1, gap: 2 },
  pointTitle: face('bold', 17),
  pointHint: face('regular', 15),
});
