import { addAthlete } from '../server/account/diaries';
import { addInvite } from '../server/account/invites';
import { findTemplate } from '../server/training/templates';
import {
  button,
  logIn,
  openSection,
  openStage,
  PASSWORD,
  press,
  untilVisible,
  until,
} from './stage';

const stage = openStage();

const HOLD = 'Удержание груши';

/** Registers somebody without a page, and gives the way to ask the server in that name. */
async function person(name: string, email: string, withDiary: boolean) {
  const send = async (method: string, path: string, body?: object, token?: string) => {
    const answer = await fetch(stage.app.url + path, {
      method,
      headers: {
        'Content-Type': 'application/json',
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: body && JSON.stringify(body),
    });
    if (!answer.ok) throw new Error(`${method} ${path}: ${await answer.text()}`);
    return answer.status === 204 ? null : answer.json();
  };
  const account = { email, password: PASSWORD, display_name: name, create_self_profile: withDiary };
  const { token, user, profiles } = await send('POST', '/auth/register', account);
  return {
    email,
    id: user.id as string,
    diary: profiles[0]?.id as string,
    ask: (method: string, path: string, body?: object) => send(method, path, body, token),
  };
}

test('an own exercise goes with its set to the athlete, and two phones of the coach change the set', async () => {
  const { db } = stage.app.server;
  const coach = await person('Марина', 'coach@example.org', true);
  const diary = addAthlete(db, coach.id, 'Олег');
  const athlete = await person('Олег', 'athlete@example.org', false);
  const { code } = addInvite(db, diary, 'self', 14);
  await athlete.ask('POST', '/profile-invites/redeem', { code });
  const phone = await stage.newPerson();
  await logIn(phone, athlete.email);
  await press(phone, 'Настроить позже');
  await phone.waitForURL('**/workout');

  const exercise = { name: HOLD, kind: 'time', primary_muscle: 'forearms', equipment: 'other' };
  const hold = await coach.ask('POST', '/exercises', { ...exercise, profile_id: coach.diary });
  const sets = [{ target_duration_s: 45 }, { target_duration_s: 30 }];
  const set = { name: 'Хват', focus: null, exercises: [{ exercise_id: hold.id, sets }] };
  await coach.ask('PUT', `/templates/own?profile_id=${coach.diary}`, set);
  await coach.ask('DELETE', `/exercises/${hold.id}`);

  const desk = await stage.newPerson();
  await logIn(desk, coach.email);
  await openSection(desk, 'Спортсмены');
  await button(desk, /^Олег/).click();
  await press(desk, 'Назначить тренировку');
  await desk.getByRole('radio', { name: /^Хват/ }).click();
  await press(desk, 'Назначить на 1 день');
  await button(desk, /^Убрать: Сегодня · .*, Хват/).waitFor();

  // The set is the coach's, the open diary isn't, and the exercise is in the archive.
  await desk.goto('/set-preview?id=own');
  await untilVisible(desk, HOLD);
  const tablet = await stage.newPerson();
  await logIn(tablet, coach.email);
  await openSection(tablet, 'Спортсмены');
  for (const page of [tablet, desk]) {
    await page.goto('/set-edit?id=own');
    await untilVisible(page, HOLD);
  }
  await desk.getByRole('textbox', { name: 'Название набора' }).fill('Хват и кисти');
  await press(desk, 'Сохранить');
  await until(async () => findTemplate(db, 'own')?.name === 'Хват и кисти');
  expect(findTemplate(db, 'own')?.lines).toMatchObject([{ exercise_id: hold.id, sets }]);

  // The tablet still shows the set as it was, and changes something else in it.
  await button(tablet, /^Подходы: 2/).click();
  await tablet.getByRole('textbox', { name: 'Время, мин' }).fill('1');
  await press(tablet, 'Готово');
  await press(tablet, 'Сохранить');
  await until(async () => findTemplate(db, 'own')?.lines[0]?.sets?.[0]?.target_duration_s === 60);
  expect(findTemplate(db, 'own')?.name).toBe('Хват и кисти');
  await desk.goto('/set-preview?id=own');
  await untilVisible(desk, 'Хват и кисти');
  await untilVisible(desk, /1:00/);

  await openSection(phone, 'Календарь');
  await untilVisible(phone, 'Хват');
  await openSection(phone, 'Тренировка');
  await button(phone, /^Начать/).click();
  await untilVisible(phone, HOLD);
  await phone.getByRole('textbox', { name: 'Время подхода 1' }).waitFor();
});
