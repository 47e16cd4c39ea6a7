import { useEffect, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { spacing } from '@/foundation/theme/palettes';
import { useToast } from '@/foundation/toast/useToast';
import { GroupTitle } from '@/foundation/ui/Group';
import { AccountHead } from '@/more/account/AccountHead';
import { AccountRows } from '@/more/account/AccountRows';
import { PasswordSheet } from '@/more/account/PasswordSheet';
import { SignOutButton } from '@/more/account/SignOutButton';
import { MorePage } from '@/more/MorePage';
import { ProfileSection } from '@/onboarding/steps/TrainingProfileSection';
import type { AuthSession } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

const OFFLINE = typo('Нет связи. Имя и пароль можно поменять, когда появится интернет.');

export function AccountScreen() {
  const { bottom } = useSafeAreaInsets();
  const { token, session, loading, offline, ensureLoaded, updateSession } = useVandelorix();
  // Drawn before it is known who is signed in, the page would jump.
  const isKnown = session !== null || !loading;
  useEffect(() => ensureLoaded(), [ensureLoaded]);
  const toast = useToast({ bottom: bottom + spacing.page });
  const [editor, setEditor] = useState<{ kind: 'name' | 'password' } | null>(null);

  function edit(kind: 'name' | 'password') {
    if (offline) toast.show({ message: OFFLINE });
    else setEditor({ kind });
  }

  /** Closes only the editor whose answer this is: by now another one may be open. */
  const close = () => setEditor(now => (now === editor ? null : now));

  const apply = (answer: AuthSession) =>
    updateSession(session => {
      if (session.user.id !== answer.user.id) return session;
      const { user, profiles, workspaces } = answer;
      return { ...session, user, profiles, workspaces };
    });

  return (
    <>
      <MorePage>
        {isKnown && (
          <>
            <AccountHead
              editing={editor?.kind === 'name'}
              onEdit={() => edit('name')}
              onClose={close}
              onSaved={apply}
            />
            <ProfileSection />
            <GroupTitle heading>Аккаунт</GroupTitle>
            <AccountRows onChangePassword={() => edit('password')} />
            <SignOutButton />
          </>
        )}
      </MorePage>
      <PasswordSheet
        visible={editor?.kind === 'password'}
        token={token}
        onClose={close}
        onSaved={answer => {
          apply(answer);
          toast.show({ message: 'Пароль изменён' });
        }}
      />
      {toast.element}
    </>
  );
}
