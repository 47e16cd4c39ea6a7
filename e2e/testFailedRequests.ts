import type { Page, Request } from 'playwright-core';

import { logInAs, NO_SIGNAL, regainServer, untilVisible, visibleText, type Stage } from './stage';

/** How the server fails, and what the screen then says. */
const FAILURES = {
  refuses: /Так сегодня нельзя/i,
  breaks: /Не.(получилось|удалось)/i,
  'answers too late': /связ[ьи]|интернет|подключени|Нет сети|Обновите дневник/i,
};
type Failure = keyof typeof FAILURES;

/** From now on the server fails so with requests of this kind. */
export const failRequests = (page: Page, failure: Failure, [method, path]: [string, RegExp]) =>
  page.route(path, async route => {
    if (route.request().method() !== method) return route.fallback();
    if (failure === 'refuses') {
      return route.fulfill({ status: 422, json: { detail: 'Так сегодня нельзя' } });
    }
    if (failure === 'breaks') return route.fulfill({ status: 500, json: { detail: 'boom' } });
    await route.fetch({ timeout: 0 }); // It is done, but nobody learns of it.
    return route.abort();
  });

/** What somebody wants to change, and the request that may fail. */
export interface FailedRequestCase {
  who: string;
  request: [method: string, path: RegExp];
  open: (page: Page) => Promise<void>;
  /** Pressed again after each failure: everything that was typed is still there. */
  send: (page: Page) => Promise<void>;
  done: (page: Page) => Promise<void>;
}

/** Each change is tried under every failure, and then done: nobody has to type anything again. */
export function testFailedRequests(stage: Stage, changes: Record<string, FailedRequestCase>): void {
  test.each(Object.entries(changes))('%s', async (_, { who, request, open, send, done }) => {
    const page = await stage.newPerson();
    await logInAs(page, who);
    await page.waitForURL('**/workout');
    await open(page);
    const isAsked = (asked: Request) =>
      asked.method() === request[0] && request[1].test(asked.url());
    for (const failure of Object.keys(FAILURES) as Failure[]) {
      await failRequests(page, failure, request);
      // The words of the failure before may still stand there.
      const failing =
        failure === 'answers too late'
          ? page.waitForEvent('requestfailed', isAsked)
          : page.waitForEvent('requestfinished', isAsked);
      await send(page);
      await failing;
      await untilVisible(page, FAILURES[failure]);
      if (failure !== 'answers too late')
        expect(await visibleText(page, NO_SIGNAL).count()).toBe(0);
      await regainServer(page);
    }
    await send(page);
    await done(page);
  });
}

/** Ilya's newest finished workout. */
export function newestFinishedWorkout(stage: Stage) {
  const workout = stage.app.server.db.one<{ id: string; profile_id: string; author_id: string }>(
    `SELECT workouts.id, profile_id, users.id AS author_id FROM workouts JOIN profiles ON profiles.id = profile_id
     JOIN users ON users.id = subject_user_id
     WHERE email = 'ilya@demo.local' AND status = 'done' ORDER BY moment DESC LIMIT 1`,
  );
  if (!workout) throw new Error('Ilya has not trained');
  return workout;
}
