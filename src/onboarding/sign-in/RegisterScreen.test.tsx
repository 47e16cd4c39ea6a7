import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';

import { clearDraft, saveDraft } from '@/onboarding/onboardingDraftStore';
import { RegisterScreen } from '@/onboarding/sign-in/RegisterScreen';
import { VandelorixProvider } from '@/session/VandelorixProvider';

async function fillIn() {
  await fireEvent.changeText(screen.getByLabelText('Имя'), 'Анна');
  await fireEvent.changeText(screen.getByLabelText('Почта'), 'anna@example.org');
  await fireEvent.changeText(screen.getByLabelText('Пароль'), 'secret12');
}

const create = () =>
  fireEvent.press(screen.getByRole('button', { name: 'Создать аккаунт и начать' }));

test('nobody gets an empty diary in place of the invitation’s without being asked', async () => {
  const detail = 'Приглашение устарело или уже использовано';
  const server = jest.spyOn(globalThis, 'fetch');
  server.mockImplementation(async () => Response.json({ detail }, { status: 400 }));
  const question = jest.spyOn(Alert, 'alert');
  await saveDraft({ invite: 'OLD' });
  await render(<RegisterScreen />, { wrapper: VandelorixProvider });
  await screen.findByText('У вас есть приглашение');

  await fillIn();
  const sent = () =>
    server.mock.calls.flatMap(([url, request]) =>
      typeof url === 'string' && url.endsWith('/auth/register')
        ? [JSON.stringify(request?.body).includes('OLD')]
        : [],
    );
  const answer = async (text: string) => {
    await create();
    await waitFor(() => expect(question).toHaveBeenCalled());
    const buttons = question.mock.lastCall?.[2];
    question.mockClear();
    await act(async () => buttons?.find(button => button.text === text)?.onPress?.());
    await screen.findByText(/^Приглашение устарело/);
  };
  await answer('Отмена');
  expect(sent()).toEqual([true]);
  await answer('Создать пустой дневник');
  expect(sent()).toEqual([true, true, false]);
  await clearDraft();
});

test('an account whose answer was lost opens with the next attempt', async () => {
  const detail = 'Email is already registered';
  const server = jest.spyOn(globalThis, 'fetch');
  server.mockRejectedValueOnce(new TypeError('lost')).mockImplementation(async address => {
    const isLogin = typeof address === 'string' && address.endsWith('/auth/login');
    return isLogin ? new Response('', { status: 401 }) : Response.json({ detail }, { status: 409 });
  });
  await render(<RegisterScreen />, { wrapper: VandelorixProvider });
  await fillIn();
  await create();
  await screen.findByText(/^Нет связи/);
  await create();
  await waitFor(() =>
    expect(server).toHaveBeenLastCalledWith(expect.stringMatching(/login$/), expect.anything()),
  );
});

test('an invitation that another account has still to use is nobody else’s', async () => {
  const server = jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('lost'));
  await saveDraft({ invite: 'HERS', account: 'vera' });
  await render(<RegisterScreen />, { wrapper: VandelorixProvider });
  await fillIn();
  await create();
  await screen.findByText(/^Нет связи/);
  expect(JSON.stringify(server.mock.lastCall)).toContain('anna@example.org');
  expect(JSON.stringify(server.mock.calls)).not.toContain('HERS');
  await clearDraft();
});
