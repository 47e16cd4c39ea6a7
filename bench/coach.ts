import { openApp } from '../e2e/app';
import { logInAs, openSection } from '../e2e/stage';
import { addAthlete } from '../server/account/diaries';
import type { Line } from './line';
import { median } from './shared/timing';
import { traceAction } from './shared/tracing';

export const whoBenefits = 'coaches';

const ATHLETES = 300;
const TURNS = 7;
/** A tap that waits for a longer task feels late. */
const LONG_TASK_MS = 50;

/** The coach's list, on a slow phone. */
export default async function coach(): Promise<Line[]> {
  const app = await openApp({ demo: true });
  try {
    const { db } = app.server;
    const account = db.one<{ id: string }>(
      `SELECT id FROM users WHERE email = 'viktor@demo.local'`,
    )?.id;
    if (!account) throw new Error('The demo has no coach');
    for (let n = 30; n < ATHLETES; n += 1) addAthlete(db, account, `Спортсмен ${n}`);

    const page = await app.newPerson();
    await logInAs(page, 'viktor');
    await page.waitForURL('**/workout');
    const longest = async (action: () => Promise<void>) => {
      const { tasks } = await traceAction(page, async () => {
        await action();
        await page.waitForTimeout(700);
      });
      return Math.max(0, ...tasks.map(({ work }) => work));
    };

    const opening: number[] = [];
    const typing: number[] = [];
    for (let turn = 0; turn < TURNS; turn += 1) {
      await page.goto('/workout');
      await page.getByText('Эта неделя').first().waitFor();
      await page.waitForTimeout(2000);
      opening.push(await longest(() => openSection(page, 'Спортсмены')));
      const search = page.getByRole('textbox', { name: 'Поиск по имени' });
      await search.click();
      typing.push(await longest(() => page.keyboard.type('а')));
    }
    return [
      {
        name: `Longest task of opening a list of ${ATHLETES} athletes`,
        value: median(opening),
        unit: 'ms',
        limit: LONG_TASK_MS,
      },
      {
        name: `Longest task of a letter in the search of ${ATHLETES} athletes`,
        value: median(typing),
        unit: 'ms',
      },
    ];
  } finally {
    await app.close();
  }
}
