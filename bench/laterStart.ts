import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { type BrowserContext, chromium } from 'playwright-core';

import { createBrowserOptions, openApp, PHONE } from '../e2e/app';
import { BENCH, BARBELL_ROW, SQUAT, startWorkout } from '../e2e/training';
import type { Line } from './line';
import { median } from './shared/timing';
import { traceAction, waitedMs } from './shared/tracing';
import { signUpWithWorkout, openHome, SETTLED_MS } from './shared/waiting';

export const whoBenefits = 'regulars';

const TURNS = 5;
/** A browser keeps the compiled script once it has run a few times. */
const FIRST_TURNS = 2;
/** A network of 16 Mbit/s with answers after 60 ms. */
const SLOW_NETWORK = {
  offline: false,
  latency: 60,
  downloadThroughput: 2_000_000,
  uploadThroughput: 2_000_000,
};

interface Start {
  time: number;
  kilobytes: number;
}

const HOME = { path: '/workout', shows: '[aria-label^="Повторить:"]' };
const RUNNING = { path: '/active-workout', shows: '[aria-label^="Отметить подход 1"]' };

/** Opens the app where it has been used before, until the page stands. */
async function startAgain(context: BrowserContext, { path, shows }: typeof HOME): Promise<Start> {
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', SLOW_NETWORK);
  let bytes = 0;
  network.on('Network.loadingFinished', answer => void (bytes += answer.encodedDataLength));
  await page.addInitScript(`markWhenShown('shown', '${shows}')`);
  const { tasks, marks, begin } = await traceAction(page, async () => {
    await page.goto(path, { waitUntil: 'commit' });
    // A fixed time, because a locator's script is larger than the home's, and compiling it would
    // count as the app's work.
    await page.waitForTimeout(SETTLED_MS);
  });
  await page.close();
  return { time: waitedMs(tasks, begin, marks('shown')[0] ?? NaN), kilobytes: bytes / 1000 };
}

async function startOften(context: BrowserContext, place: typeof HOME): Promise<Start[]> {
  const starts: Start[] = [];
  for (let turn = 0; turn < FIRST_TURNS + TURNS; turn += 1)
    starts.push(await startAgain(context, place));
  return starts.slice(FIRST_TURNS);
}

export default async function laterStart(): Promise<Line[]> {
  const app = await openApp();
  // Private windows, in which the other benches run, compile the script anew at every start; a phone's browser
  // keeps it on its disk.
  const folder = mkdtempSync(join(tmpdir(), 'later-start-'));
  const { args = [], ...options } = createBrowserOptions();
  const context = await chromium.launchPersistentContext(folder, {
    ...options,
    // A watched page would parse the whole script again to tell where a library catches an error: half a second
    // that no phone spends.
    args: [...args, '--js-flags=--no-enable-lazy-source-positions'],
    ...PHONE,
    baseURL: app.url,
  });
  try {
    const newPerson = () => context.newPage();
    const page = await openHome({ ...app, newPerson }, await signUpWithWorkout(app));
    await page.close();
    const home = await startOften(context, HOME);
    const begun = await context.newPage();
    await startWorkout(begun, BENCH, SQUAT, BARBELL_ROW);
    await begun.waitForTimeout(SETTLED_MS);
    await begun.close();
    const running = await startOften(context, RUNNING);
    return [
      {
        name: 'Later start of the app: home shows after',
        value: median(home.map(({ time }) => time)),
        unit: 'ms',
        limit: 1400,
      },
      {
        name: 'Later start of the app: the running workout stands after',
        value: median(running.map(({ time }) => time)),
        unit: 'ms',
        limit: 2000,
      },
      {
        name: 'Fetched by a later start',
        value: median(home.map(({ kilobytes }) => kilobytes)),
        unit: 'kB',
        limit: 60,
      },
    ];
  } finally {
    await context.close();
    rmSync(folder, { recursive: true, force: true });
    await app.close();
  }
}
