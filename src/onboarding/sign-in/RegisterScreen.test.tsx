import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { loadDraft, saveDraft } from '@/onboarding/onboardingDraftStore';
import { RegisterScreen } from '@/onboarding/sign-in/RegisterScreen';
import { VandelorixProvider } from '@/session/VandelorixProvider';

test('an invitation that has run out does not stand in the way for good', async () => {
  const detail = 'Приглашение устарело или уже использовано';
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ detail }, { status: 400 }));
  await saveDraft({ invite: 'OLD' });
  await render(<RegisterScreen />, { wrapper: VandelorixProvider });
  await screen.findByText('Вас пригласил тренер');

  await fireEvent.changeText(screen.getByLabelText('Имя'), 'Анна');
  await fireEvent.changeText(screen.getByLabelText('Почта'), 'anna@example.org');
  await fireEvent.changeText(screen.getByLabelText('Пароль'), 'secret12');
  await fireEvent.press(screen.getByRole('button', { name: 'Создать аккаунт и начать' }));
  await screen.findByText(/^Приглашение устарело/);
  await act(async () => expect(await loadDraft()).not.toHaveProperty('invite'));
});
