/*
 * Builds the account page: photo and name, the profile section, the email, the password change and
 * signing out. One editor state decides whether the name editor or the password sheet is open, so
 * the two are never open together. Opening either first asks the server for a sign of life, and
 * answers with a toast when there is none. What the server returns after a change is merged into
 * the stored session by apply, from which the page is drawn again.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { useToast } from '@/foundation/toast/useToast';
import { Button } from '@/foundation/ui/Button';
import { GroupTitle, Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { AccountHead } from '@/more/account/AccountHead';
import { changedLabel } from '@/more/account/accountTexts';
import { PasswordSheet } from '@/more/account/PasswordSheet';
import { MoreSubpage } from '@/more/MoreSubpage';
import { ProfileSection } from '@/onboarding/steps/profile/ProfileSection';
import { showDialog } from '@/platform/dialog';
import type { AuthSession } from '@/records/accountRecords';
import { useDiariesComing } from '@/session/useDiaries';
import { useServerChecker } from '@/session/useServerChecker';
import { useVandelorix } from '@/session/useVandelorix';

const OFFLINE = typo('Нет связи. Имя и пароль можно поменять, когда появится интернет.');

export function AccountScreen() {
  const { bottom } = useSafeAreaInsets();
  const { token, session, updateSession } = useVandelorix();
  const hasSignal = useServerChecker();
  // Drawn before it is known who is signed in, the page would jump.
  const isKnown = !useDiariesComing();
  const toast = useToast({ bottom: bottom + spacing.page });
  // A fresh object is stored at each opening, so comparing by identity tells two openings of the
  // same kind apart. A plain string could not do that.
  const [editor, setEditor] = useState<{ kind: 'name' | 'password' } | null>(null);

  // The state seen at the press is compared with the state after the wait. Say both rows are
  // pressed while nothing is open: the first answer finds null still there and opens its editor,
  // the second finds an object instead of null and changes nothing.
  async function edit(kind: 'name' | 'password') {
    const before = editor;
    // Another editor may have been opened while the server was asked.
    if (await hasSignal()) setEditor(now => (now === before ? { kind } : now));
    else toast.show({ message: OFFLINE });
  }

  /** Closes only the editor whose answer this is: by now another one may be open. */
  const close = () => setEditor(now => (now === editor ? null : now));

  // Used for the name and the password alike, since both requests answer with an AuthSession.
  const apply = (answer: AuthSession) =>
    updateSession(session => {
      // The account may have changed while the request was under way; an answer for another user
      // must not overwrite the present session.
      if (session.user.id !== answer.user.id) return session;
      const { user, profiles, workspaces } = answer;
      // Only these three parts are taken from the answer. Everything else in the session stays as
      // it was.
      return { ...session, user, profiles, workspaces };
    });

  return (
    <>
      <MoreSubpage>
        {isKnown && (
          <>
            <AccountHead
              editing={editor?.kind === 'name'}
              onEdit={() => void edit('name')}
              onClose={close}
              onSaved={apply}
            />
            <ProfileSection />
            <GroupTitle heading>Аккаунт</GroupTitle>
            <Group>
              <EmailRow email={session?.user.email || '—'} />
              <Row
                divider
                title="Сменить пароль"
                hint={changedLabel(session?.user.password_set_at)}
                onPress={() => void edit('password')}
              />
            </Group>
            <SignOutButton />
          </>
        )}
      </MoreSubpage>
      <PasswordSheet
        visible={editor?.kind === 'password'}
        token={token}
        onClose={close}
        onSaved={answer => {
          // The toast lives on this page and not in the sheet, so it outlasts the sheet's closing.
          apply(answer);
          toast.show({ message: 'Пароль изменён' });
        }}
      />
      {toast.element}
    </>
  );
}

/** Shown when the phone refuses to delete the token; all else of signing out is done by then. */
const STILL_STORED = {
  title: 'Вход остался в памяти телефона',
  message: typo('Закройте приложение, откройте его снова и выйдите из аккаунта ещё раз.'),
  buttons: [{ text: 'Понятно' }],
};

function SignOutButton() {
  const forgetDevice = useWorkout(workout => workout.forgetDevice);
  const logout = useVandelorix(session => session.logout);

  function signOut() {
    // The device is forgotten before logout starts, without waiting for its result. A rejected
    // logout leads to the dialog, so the promise is never left unhandled.
    forgetDevice();
    logout().catch(() => showDialog(STILL_STORED));
  }

  return (
    <Button
      kind="quiet"
      danger
      label="Выйти из аккаунта"
      onPress={signOut}
      style={styles.signOut}
    />
  );
}

function EmailRow({ email }: { email: string }) {
  const { ink } = useTheme();
  // This return sits after both hooks have run, so the order of hooks is the same whichever row is
  // drawn.
  if (useLargeText()) return <Row title="Почта" value={email} />;
  return (
    <Row
      title="Почта"
      right={
        <Text selectable numberOfLines={1} ellipsizeMode="middle" style={[styles.email, ink.muted]}>
          {email}
        </Text>
      }
    />
  );
}

const styles = StyleSheet.create({
  signOut: { marginTop: 12 },
  email: { maxWidth: '75%', ...face('regular', 14) },
});
