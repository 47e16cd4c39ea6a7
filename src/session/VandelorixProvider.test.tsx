import { act, renderHook } from '@testing-library/react-native';
import { router, Stack, Tabs } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import type { ReactNode } from 'react';
import { Text } from 'react-native';

import { createStore } from '@/foundation/store/store';
import type { AuthSession, Profile } from '@/records/accountRecords';
import { session } from '@/session/sessionService';
import type { SessionContext } from '@/session/sessionTypes';
import {
  useArchivedAthletes,
  useCoachedProfiles,
  useIsCoach,
  useOwnProfile,
} from '@/session/useDiaries';
import { SessionStoreContext, useVandelorix } from '@/session/useVandelorix';
import { VandelorixProvider } from '@/session/VandelorixProvider';

test('signing out leaves no way back into the account', async () => {
  const page = () => <Text>page</Text>;
  await renderRouter(
    {
      _layout: () => (
        <VandelorixProvider>
          <Stack />
        </VandelorixProvider>
      ),
      '(tabs)/_layout': () => (
        <Tabs>
          <Tabs.Screen name="workout" />
          <Tabs.Screen name="more" />
        </Tabs>
      ),
      '(tabs)/workout': page,
      '(tabs)/more': page,
      account: page,
      password: page,
      'onboarding/_layout': () => <Stack />,
      'onboarding/index': page,
    },
    { initialUrl: '/workout' },
  );
  await act(async () => router.navigate('/more'));
  await act(async () => router.push('/account' as never));
  await act(async () => router.push('/password' as never));
  expect(screen).toHavePathname('/password');
  await act(async () => session.store.get().logout());
  expect(screen).toHavePathname('/onboarding');
  expect(router.canGoBack()).toBe(false);
});

test('whose diary is whose', async () => {
  const diary = (id: string, more: Partial<Profile>) =>
    ({ id, relationship: 'coach', subject_user_id: null, archived_at: null, ...more }) as Profile;
  const profiles = [diary('athlete', {}), diary('mine', { subject_user_id: 'me' })];
  const archivedProfiles = [
    diary('first', { archived_at: '2026-01-01' }),
    diary('last', { archived_at: '2026-02-01' }),
  ];
  const me = { user: { id: 'me' } } as AuthSession;
  const store = createStore<SessionContext>({
    ...session.store.get(),
    session: me,
    profiles,
    archivedProfiles,
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <SessionStoreContext value={store}>{children}</SessionStoreContext>
  );

  let draws = 0;
  const { result } = await renderHook(
    () => {
      draws += 1;
      const lists = [useCoachedProfiles(), useArchivedAthletes()];
      return { own: useOwnProfile()?.id, isCoach: useIsCoach(), lists };
    },
    { wrapper },
  );
  const ids = () => result.current.lists.map(list => list.map(({ id }) => id));
  expect(result.current).toMatchObject({ own: 'mine', isCoach: true });
  expect(ids()).toEqual([['athlete'], ['last', 'first']]);

  const drawn = draws;
  await act(async () => store.set(now => ({ ...now, error: 'Не удалось', offline: true })));
  expect(draws).toBe(drawn);
  await act(async () => store.set(now => ({ ...now, profiles: profiles.slice(1) })));
  expect([ids()[0], result.current.isCoach]).toEqual([[], true]);
  await act(async () => store.set(now => ({ ...now, archivedProfiles: [] })));
  expect(result.current.isCoach).toBe(false);

  await expect(renderHook(() => useVandelorix())).rejects.toThrow('within VandelorixProvider');
});
