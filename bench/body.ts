import { addDays, dayKey } from '@/foundation/language/days';

import { type App, openApp } from '../e2e/app';
import { middleOf, tapSlowly } from '../e2e/finger';
import { signUp } from '../e2e/stage';
import { addMeasurement, PARTS, TISSUES } from '../server/body/measurements';
import { putSizes } from '../server/body/sizes';
import type { Line } from './line';
import { median } from './shared/timing';
import { type Task, traceAction } from './shared/tracing';

export const whoBenefits = 'veterans';

const WEIGHTS = 1_000;
const REPORTS = 100;
const TURNS = 9;
/** A longer task makes a tap wait noticeably; browsers call it a long one too. */
const LONG_TASK_MS = 50;

/** Gives the server's only diary a weight for each of the last days, and a report every ten of them. */
function fillBody({ server: { db } }: App) {
  const [diary] = db.all<{ id: string }>('SELECT id FROM profiles');
  if (!diary) throw new Error('Nobody has registered');
  const today = new Date();
  for (let ago = WEIGHTS; ago > 0; ago -= 1) {
    const day = dayKey(addDays(today, -ago));
    putSizes(db, diary.id, day, { weight_kg: 80 + Math.sin(ago) }, false);
  }
  const segments = TISSUES.flatMap(segment_type =>
    PARTS.map(body_part => ({
      body_part,
      segment_type,
      value_kg: 5,
      percent_of_norm: 100,
      status: 'normal',
    })),
  );
  for (let index = REPORTS; index > 0; index -= 1) {
    const day = dayKey(addDays(today, -10 * index));
    const values = {
      weight_kg: 80,
      skeletal_muscle_mass_kg: 35 + index / 50,
      body_fat_percent: 20,
    };
    addMeasurement(db, diary.id, day, values, segments);
  }
}

const longest = (tasks: readonly Task[]) => Math.max(...tasks.map(({ work }) => work));

/** The page "Тело" on a slow phone. */
export default async function body(): Promise<Line[]> {
  const app = await openApp();
  try {
    const page = await app.newPerson();
    await signUp(page);
    fillBody(app);

    const opening: number[] = [];
    const choosing: number[] = [];
    for (let turn = 0; turn < TURNS; turn += 1) {
      await page.goto('/dashboard');
      // The page is drawn in steps beside the first one: this waits until it is ready.
      await page.getByText('История InBody').waitFor({ state: 'attached' });
      await page.waitForTimeout(1500);
      // Found before, because looking for it would count as work of the page.
      const tab = await middleOf(page.getByRole('tab', { name: 'Тело' }));
      const opened = await traceAction(page, async () => {
        await tapSlowly(page, tab);
        await page.getByText('История InBody').waitFor();
        await page.waitForTimeout(700);
      });
      opening.push(longest(opened.tasks));
      const previous = await middleOf(page.getByRole('button', { name: 'Предыдущий замер' }));
      const chosen = await traceAction(page, async () => {
        await tapSlowly(page, previous);
        await page.waitForTimeout(500);
      });
      choosing.push(longest(chosen.tasks));
    }
    return [
      {
        name: `Longest task while the body of ${WEIGHTS} weights opens`,
        value: median(opening),
        unit: 'ms',
        limit: LONG_TASK_MS,
      },
      {
        name: `Longest task while another of ${REPORTS} reports is chosen`,
        value: median(choosing),
        unit: 'ms',
        limit: LONG_TASK_MS,
      },
    ];
  } finally {
    await app.close();
  }
}
