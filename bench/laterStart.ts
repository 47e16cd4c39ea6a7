import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { type BrowserContext, chromium } from 'playwright-core';

import { createBrowserOptions, openApp, PHONE } from '../e2e/app';
import type { Line } from './line';
import { median } from './shared/timing';
import { traceAction, waitedMs } from './shared/tracing';
import { signUpWithWorkout, openHome, SETTLED_MS } from './shared/waiting';

export const userGroup = 'regulars';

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

/** Opens the app where it has been used before, until the home shows the last workouts. */
async function startAgain(context: BrowserContext): Promise<Start> {
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', SLOW_NETWORK);
  let bytes = 0;
  network.on('Network.loadingFinished', answer => void (bytes += answer.encodedDataLength));
  await page.addInitScript(`markWhenShown('shown', '[aria-label^="Повторить:"]')`);
  const { tasks, marks, begin } = await traceAction(page, async () => {
    await page.goto('/workout', { waitUntil: 'commit' });
    // A fixed time, because a locator's script is larger than the home's, and compiling it would
    // count as the app's work.
    await page.waitForTimeout(SETTLED_MS);
  });
  await page.close();
  return { time: waitedMs(tasks, begin, marks('shown')[0] ?? NaN), kilobytes: bytes / 1000 };
}

export default async function laterStart(): Promise<Line[]> {
  const app = await openApp();
  // Private windows, in which the other benches run, compile the script anew at every start; a phone's browser
  // keeps it on its disk.
  const folder = mkdtempSync(join(tmpdir(), 'later-start-'));
  const context = await chromium.launchPersistentContext(folder, {
    ...createBrowserOptions(),
    ...PHONE,
    baseURL: app.url,
  });
  try {
    const newPerson = () => context.newPage();
    const page = await openHome({ ...app, newPerson }, await signUpWithWorkout(app));
    await page.close();
    const starts: Start[] = [];
    for (let turn = 0; turn < FIRST_TURNS + TURNS; turn += 1)
      starts.push(await startAgain(context));
    const counted = starts.slice(FIRST_TURNS);
    return [
      {
        name: 'Later start of the app: home shows after',
        value: median(counted.map(({ time }) => time)),
        unit: 'ms',
        limit: 1400,
      },
      {
        name: 'Fetched by a later start',
        value: median(counted.map(({ kilobytes }) => kilobytes)),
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
