import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import * as tiles from '@/plan/editor/exercises/targetTiles';
import { PlanEditScreen } from '@/plan/PlanEditScreen';
import { putSetDraft } from '@/sets/setDraftStore';

import { DiaryFrame } from '../simulation/DiaryFrame';
import { DIARIES } from '../simulation/people';
import type { Line } from './line';
import { openPhoneDiary, phoneWith, createHistoryRows, workoutWith } from './shared/phone';
import { sessionWithDiary } from './shared/session';

export const whoBenefits = 'planners';

const session = sessionWithDiary({ ...DIARIES[0], id: 'diary' });

/** What typing draws in a plan of 20 exercises with 6 sets. */
export default async function planEditor(): Promise<Line[]> {
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
  const phone = phoneWith(createHistoryRows(500), null);
  await openPhoneDiary(phone);
  const card = jest.spyOn(tiles, 'targetTiles');
  await renderRouter(
    {
      _layout: () => <DiaryFrame session={session} workout={phone.service.store} />,
      index: () => null,
      'plan-edit': () => <PlanEditScreen />,
    },
    { initialUrl: '/' },
  );
  const { exercises } = workoutWith(20, 6);
  const draft = { title: 'Ноги', sourceTemplateId: 'legs', coachNote: null, exercises };
  await act(async () => router.push(`/plan-edit?draft=${putSetDraft(draft)}`));
  const settled = () => act(() => jest.advanceTimersByTimeAsync(1000));
  await settled();

  const during = async (action: () => Promise<unknown>) => {
    card.mockClear();
    await action();
    await settled();
    return card.mock.calls.length;
  };
  const field = (name: string) => screen.getByLabelText(name);
  const byTitle = await during(() => fireEvent.changeText(field('Название тренировки'), 'Ноги 2'));
  const [first] = screen.getAllByRole('button', { name: /^Подходы:/ });
  if (!first) throw new Error('There is no exercise');
  await fireEvent.press(first);
  await settled();
  const byTyping = await during(async () => {
    await fireEvent(field('Вес, кг'), 'focus');
    await fireEvent.changeText(field('Вес, кг'), '80');
  });
  const byWeight = await during(() => fireEvent(field('Вес, кг'), 'blur'));
  if (screen.queryAllByRole('button', { name: /Вес, кг: 80$/, hidden: true }).length !== 1) {
    throw new Error('The weight has not arrived');
  }
  jest.restoreAllMocks();
  jest.useRealTimers();
  return [
    { name: 'Planned exercises drawn by a letter of the title', value: byTitle, limit: 0 },
    { name: 'Planned exercises drawn by a digit of a weight', value: byTyping, limit: 0 },
    { name: 'Planned exercises drawn by a new weight', value: byWeight, limit: 1 },
  ];
}
