import { openApp } from '../e2e/app';
import { logIn } from '../e2e/stage';

/** Takes the README's picture: `npx tsx scripts/picture.ts`, after `npm run web`. */
const WINDOWS = [
  { width: 412, height: 884 },
  { width: 1104, height: 884 },
];

async function main() {
  const app = await openApp({ demo: true });
  const { demo } = app.server;
  const page = await app.newPerson({ deviceScaleFactor: 2 });
  await logIn(page, demo?.accounts[0]?.email ?? '', demo?.password);
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();

  const images: string[] = [];
  for (const size of WINDOWS) {
    await page.setViewportSize(size);
    await page.waitForLoadState('networkidle');
    const picture = await page.screenshot();
    images.push(`<img src="data:image/png;base64,${picture.toString('base64')}">`);
  }
  const style = `body { margin: 0; padding: 32px; display: inline-flex; gap: 32px }
    img { height: 560px; border-radius: 28px; border: 6px solid #2a2f3a }`;
  await page.setViewportSize({ width: 1100, height: 640 });
  await page.goto('about:blank');
  await page.setContent(`<style>${style}</style>${images.join('')}`);
  await page.locator('body').screenshot({ path: 'docs/app.png', omitBackground: true });
  await app.close();
}

void main();
