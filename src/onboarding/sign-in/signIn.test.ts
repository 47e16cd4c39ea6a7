import type { ImperativeRouter } from 'expo-router';

import { clearAuthToken, setAuthToken } from '@/api/authTokenStorage';
import {
  clearDraft,
  loadDraft,
  undeclinedInvite,
  saveDraft,
} from '@/onboarding/onboardingDraftStore';
import { completeSignIn, startRoute } from '@/onboarding/sign-in/signInService';
import { secureStore } from '@/platform/secureStore';
import type { AccountUser } from '@/records/accountRecords';
import { avatarColor, initials } from '@/session/avatarLook';
import { loadProfilePhoto } from '@/session/profilePhotoService';
import { clearSessionCache, loadSessionCache, saveSessionCache } from '@/session/sessionCacheStore';
import { session } from '@/session/sessionService';

const realFetch = globalThis.fetch;
const readSecure = secureStore.get;
afterEach(() => {
  globalThis.fetch = realFetch;
  secureStore.get = readSecure;
});

const offline = async () => {
  throw new TypeError('Network request failed');
};

const NO_LINK = { invite: '', setup: '' };
const toInvite = { pathname: '/onboarding', params: { invite: 'I' } };

test.each([
  ['a signed-in person, whatever the link', 'T', { invite: 'I', setup: 'S' }, '', '/workout'],
  [
    'a link for a new password',
    null,
    { invite: 'I', setup: 'S' },
    '',
    { pathname: '/login', params: { setup: 'S' } },
  ],
  ['an invitation', null, { invite: 'I', setup: '' }, '/onboarding/week', toInvite],
  ['a question left open', null, NO_LINK, '/onboarding/week', '/onboarding/week'],
  ['a draft from elsewhere', null, NO_LINK, '/register', '/onboarding'],
  ['an unreadable token', 'broken', NO_LINK, '', '/onboarding'],
])('the app opens in the right place for %s', async (_, token, link, route, target) => {
  globalThis.fetch = offline;
  await clearDraft();
  if (route) await saveDraft({ route });
  await (token ? setAuthToken(token) : clearAuthToken());
  if (token === 'broken') secureStore.get = async () => Promise.reject(new Error('locked'));
  expect(await startRoute(link)).toEqual(target);
});

test.each([
  ['', false],
  [', also where somebody’s session has ended', true],
])('the code of an invitation is on the phone before its page opens%s', async (_, hasEnded) => {
  await clearDraft();
  await clearAuthToken();
  await clearSessionCache(hasEnded);
  await startRoute({ invite: 'I', setup: '' });
  expect(undeclinedInvite(await loadDraft())).toBe('I');
});

test('who has been home before starts there while the server is silent', async () => {
  await clearDraft();
  await setAuthToken('T');
  const user = { id: 'anna' } as AccountUser;
  globalThis.fetch = async () => Response.json({ user, profiles: [] });
  await saveSessionCache({ user, profiles: [] }, null);
  expect(await startRoute(NO_LINK)).toBe('/workout');

  globalThis.fetch = () => new Promise(() => {});
  expect(await startRoute(NO_LINK)).toBe('/workout');
}, 3000);

test.each([
  ['the one that it has shown, whatever was opened before', { invite: 'OLD' }, 'NEW', 'NEW'],
  ['none that was opened for somebody else', { invite: 'OLD' }, '', ''],
  ['the one that the account was shown before', { invite: 'OLD', account: 'anna' }, '', 'OLD'],
  ['a declined one that is shown again', { invite: 'OLD', declined: true as const }, 'OLD', 'OLD'],
])('a log-in uses %s', async (_, draft, invite, used) => {
  globalThis.fetch = offline;
  await clearDraft();
  await saveDraft(draft);
  const options = { invite, account: 'anna', onAuthenticated: () => {} };
  await completeSignIn({} as ImperativeRouter, async () => {}, 'T', options);
  expect(undeclinedInvite(await loadDraft())).toBe(used);
});

test('a sign-in over another account leaves nothing of it to show', async () => {
  await setAuthToken('A');
  globalThis.fetch = async () => Response.json({ user: { id: 'anna' }, profiles: [] });
  const { startSession } = session.store.get();
  await startSession();
  expect(session.store.get().session?.user.id).toBe('anna');

  globalThis.fetch = offline;
  await completeSignIn({} as ImperativeRouter, startSession, 'T', { onAuthenticated: () => {} });
  expect(session.store.get()).toMatchObject({ token: 'T', session: null });
  expect(await loadSessionCache()).toBeNull();
});

test('a log-in asks for the account once', async () => {
  await clearDraft();
  const asked: string[] = [];
  globalThis.fetch = async url => {
    asked.push(url as string);
    return Response.json({ user: { id: 'anna' }, profiles: [] });
  };
  const replace = jest.fn();
  const router = { canDismiss: () => false, replace } as unknown as ImperativeRouter;
  await completeSignIn(router, session.store.get().startSession, 'T');
  expect(replace).toHaveBeenCalledWith('/workout');
  expect(asked.filter(url => url.endsWith('/auth/session'))).toHaveLength(1);
});

test.each([
  ['тренер зала', 'ТЗ'],
  [' спортсмен ', 'СП'],
  ['Анна-Мария  Иванова Петровна', 'АИ'],
  ['😀я', '😀Я'],
  ['  ', '?'],
  [null, '?'],
])('%s has the initials %s', (name, letters) => expect(initials(name)).toBe(letters));

test('a diary keeps its colour', () => {
  expect([avatarColor('abc'), avatarColor('')]).toEqual(['#22708f', '#4b5fb4']);
});

test('a photo is fetched once for all, and again only after a failure', async () => {
  const statuses = [500, 404, 200];
  let asked = 0;
  globalThis.fetch = async () => new Response(null, { status: statuses[asked++] });
  const both = [loadProfilePhoto('diary', 1), loadProfilePhoto('diary', 1)];
  expect(await Promise.all(both)).toEqual([null, null]);
  expect(asked).toBe(1);
  await loadProfilePhoto('diary', 1);
  await loadProfilePhoto('diary', 1);
  expect(asked).toBe(2);
});
