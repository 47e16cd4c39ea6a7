import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, Slot } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { OnboardingLayout } from '@/onboarding/OnboardingLayout';
import { JoinScreen } from '@/onboarding/sign-in/JoinScreen';
import { RoleStep } from '@/onboarding/steps/RoleStep';
import { SexStep } from '@/onboarding/steps/SexStep';
import { WelcomeStep } from '@/onboarding/steps/WelcomeStep';
import { disk } from '@/platform/disk';
import { VandelorixProvider } from '@/session/VandelorixProvider';

const COACHED = /^Меня ведёт тренер/;
const ALONE = /^Самостоятельно/;

const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));

async function choose(role: RegExp) {
  await fireEvent.press(await screen.findByRole('radio', { name: role }));
  await press('Продолжить');
  await screen.findByText('Ваш пол');
  await press('Назад');
}

async function goToFirstPage() {
  await press('Назад');
  await screen.findByRole('button', { name: 'Начать' });
}

test('a declined invitation stays declined until the question of the role or its link brings it back', async () => {
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ relationship: 'self' }));
  await renderRouter(
    {
      _layout: () => (
        <VandelorixProvider>
          <Slot />
        </VandelorixProvider>
      ),
      join: JoinScreen,
      'onboarding/_layout': OnboardingLayout,
      'onboarding/index': WelcomeStep,
      'onboarding/role': () => <RoleStep />,
      'onboarding/sex': () => <SexStep />,
    },
    { initialUrl: '/onboarding' },
  );
  const invited = 'Вас пригласил тренер';
  await press('Начать');
  await fireEvent.press(await screen.findByRole('radio', { name: COACHED }));
  await fireEvent.changeText(await screen.findByLabelText('Код от тренера'), 'CODE');
  await choose(COACHED);
  await choose(ALONE);
  await goToFirstPage();
  expect(screen.queryByText(invited)).toBeNull();

  await press('Начать');
  await choose(COACHED);
  await goToFirstPage();
  await screen.findByText(invited);

  await act(async () => router.push('/onboarding/role'));
  await screen.findByText(/^После регистрации тренер получит доступ/);
  await choose(ALONE);
  await goToFirstPage();
  expect(screen.queryByText(invited)).toBeNull();
  await act(async () => router.push('/join?code=CODE'));
  await screen.findByText(invited);
});

test('the questionnaire opens though the phone’s memory gives no answer', async () => {
  let answer: (text: null) => void = () => undefined;
  const reading = jest
    .spyOn(disk, 'get')
    .mockReturnValue(new Promise(resolve => (answer = resolve)));
  await renderRouter(
    { 'onboarding/_layout': OnboardingLayout, 'onboarding/index': WelcomeStep },
    { initialUrl: '/onboarding' },
  );
  await screen.findByRole('button', { name: 'Начать' });
  reading.mockRestore();
  await act(async () => answer(null));
});
