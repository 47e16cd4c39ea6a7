import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { loadDraft, saveDraft } from '@/onboarding/onboardingDraftStore';
import { RegisterScreen } from '@/onboarding/sign-in/RegisterScreen';
import { VandelorixProvider } from '@/session/VandelorixProvider';

test('an invitation that has run out does not stand in the way for good', async () => {
  const detail = 'Приглашение устарело или уже использовано';
  const server = jest.spyOn(globalThis, 'fetch');
  server.mockImplementation(async () => Response.json({ detail }, { status: 400 }));
  await saveDraft({ invite: 'OLD' });
  await render(<RegisterScreen />, { wrapper: VandelorixProvider });
  await screen.findByText('У вас есть приглашение');

  await fireEvent.changeText(screen.getByLabelText('Имя'), 'Анна');
  await fireEvent.changeText(screen.getByLabelText('Почта'), 'anna@example.org');
  await fireEvent.changeText(screen.getByLabelText('Пароль'), 'secret12');
  const create = () =>
    fireEvent.press(screen.getByRole('button', { name: 'Создать аккаунт и начать' }));
  await create();
  await screen.findByText(/^Приглашение устарело/);
  await act(async () => expect(await loadDraft()).not.toHaveProperty('invite'));
  await create();
  const sent = () =>
    server.mock.calls.flatMap(([url, request]) =>
      typeof url === 'string' && url.endsWith('/auth/register')
        ? [JSON.stringify(request?.body)]
        : [],
    );
  await waitFor(() => expect(sent()).toHaveLength(2));
  expect(sent().map(body => body.includes('OLD'))).toEqual([true, false]);
});

test('an account whose answer was lost opens with the next attempt', async () => {
  const detail = 'Email is already registered';
  const server = jest.spyOn(globalThis, 'fetch');
  server.mockRejectedValueOnce(new TypeError('lost')).mockImplementation(async address => {
    const isLogin = typeof address === 'string' && address.endsWith('/auth/login');
    return isLogin ? new Response('', { status: 401 }) : Response.json({ detail }, { status: 409 });
  });
  await render(<RegisterScreen />, { wrapper: VandelorixProvider });
  await fireEvent.changeText(screen.getByLabelText('Имя'), 'Анна');
  await fireEvent.changeText(screen.getByLabelText('Почта'), 'anna@example.org');
  await fireEvent.changeText(screen.getByLabelText('Пароль'), 'secret12');
  const create = () =>
    fireEvent.press(screen.getByRole('button', { name: 'Создать аккаунт и начать' }));
  await create();
  await screen.findByText(/^Нет связи/);
  await create();
  await waitFor(() =>
    expect(server).toHaveBeenLastCalledWith(expect.stringMatching(/login$/), expect.anything()),
  );
});
