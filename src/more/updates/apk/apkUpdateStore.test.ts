/*
 * Drives the real store against a fake phone whose downloads and installations stay pending until
 * the test ends them. The tests call the store's operations, fire installer events and returns to
 * the foreground by hand, then read the state and the log of calls. Results arrive through
 * promises, so a test waits for `settled` between ending some work and looking at the state.
 */
import type { ApkInstaller } from '@/more/updates/apk/apkInstallerService';
import { createApkUpdates } from '@/more/updates/apk/apkUpdateStore';

/**
 * `setImmediate` fires after the promise callbacks already queued, so the store's handlers have
 * run by then.
 */
const settled = () => new Promise(setImmediate);
const SIZE = 45_000_000;
/**
 * 'a' and 'b' are hexadecimal digits, so 64 of them pass the parser as a digest, and the first
 * letter is enough to tell packages apart in the log.
 */
const apk = (letter: string) => ({
  version: '0.7.0',
  version_code: 25,
  runtime_version: '2',
  size: SIZE,
  sha256: letter.repeat(64),
  url: `https://diary.example/${letter}.apk`,
});

/** A phone whose installer and server do what the test says. */
function phone({ hasInstaller = true, enabled = true, devScreens = false } = {}) {
  // The fakes read these fields at the moment of each call, so a test can change them midway.
  const it = {
    offered: apk('a') as unknown,
    offline: false,
    allowed: true,
    training: false,
    found: '',
    asked: 0,
    calls: [] as string[],
    comeBack: () => {},
    /** Ends the running download or installation. */
    end: (_code?: string) => {},
    send: {} as Record<string, (event: object) => void>,
  };
  // Logs the call and returns a promise that waits for `end`. Each call replaces `end`, so a test
  // that needs to finish an older one must keep its function beforehand.
  const run = (call: string) => {
    it.calls.push(call);
    return new Promise<void>((resolve, reject) => {
      it.end = code => (code === undefined ? resolve() : reject({ code }));
    });
  };
  const installer: ApkInstaller = {
    versionCode: 24,
    canInstall: () => it.allowed,
    download: (url, sha256, size) => run(`download ${url} ${sha256[0]} ${size}`),
    findDownloaded: async sha256 => it.found === sha256[0],
    install: sha256 => run(`install ${sha256[0]}`),
    // Rejects the pending promise as the installer does after `cancel`; the store hears of it a
    // little later, not during the call.
    cancel: () => it.end('ERR_CANCELLED'),
    openInstallSettings: () => it.calls.push('settings'),
    addListener: (event: string, listener: unknown) => {
      it.send[event] = listener as (event: object) => void;
      return { remove: () => {} };
    },
  };
  const app = createApkUpdates({
    installer: hasInstaller ? installer : null,
    client: { enabled, runtimeVersion: '1' },
    devScreens,
    fetchInfo: async () => {
      it.asked += 1;
      if (it.offline) throw new Error('offline');
      return it.offered;
    },
    isTraining: () => it.training,
    onForeground: listener => void (it.comeBack = listener),
    openLink: async url => {
      it.calls.push(`open ${url}`);
      // Opening fails on purpose, to show that the store doesn't pass the failure on.
      throw new Error('no browser');
    },
  });
  const state = () => app.store.get().state;
  return { it, app, state };
}

test('a package is found, downloaded after an interruption, allowed and installed', async () => {
  const { it, app, state } = phone();
  await app.refresh();
  expect(state().kind).toBe('available');

  app.dismiss();
  // Not awaited, because the promise settles only after `end` below; awaiting it here would hang
  // the test.
  void app.download();
  it.send.onProgress?.({ received: 18_000_000, total: SIZE });
  it.end('ERR_NETWORK');
  await settled();
  expect(state()).toMatchObject({ kind: 'error', error: 'network', received: 18_000_000 });
  void app.retry();
  expect(state()).toMatchObject({ kind: 'downloading', received: 18_000_000 });
  expect(app.store.get().dismissed).toBe(false);
  it.end();
  await settled();
  expect(state().kind).toBe('ready');

  it.training = true;
  // During a workout the call returns without a change and without reaching the installer.
  await app.install();
  expect(state().kind).toBe('ready');
  it.training = false;
  it.allowed = false;
  await app.install();
  expect(state().kind).toBe('permission');
  app.openInstallSettings();
  it.comeBack();
  expect(state()).toMatchObject({ error: 'permission-denied' });
  // The retry goes back to 'ready' and tries to install at once. Permission is still missing, so
  // the question is open again and the settings can be visited a second time.
  await app.retry();
  app.openInstallSettings();
  it.allowed = true;
  it.comeBack();
  expect(state().kind).toBe('installing');
  // A status other than 'cancelled' or 'failed' says nothing of the end and leaves the state
  // alone.
  it.send.onInstallStatus?.({ status: 'pending' });
  expect(state().kind).toBe('installing');
  it.send.onInstallStatus?.({ status: 'cancelled' });
  expect(state()).toMatchObject({ error: 'install-cancelled' });
  const download = `download https://diary.example/a.apk a ${SIZE}`;
  // Two downloads for the two attempts, two visits to the settings, but a single installation: the
  // earlier tries stopped at the workout or at the permission.
  expect(it.calls).toEqual([download, download, 'settings', 'settings', 'install a']);
});

test('a broken file is downloaded anew, and a closed question forgets the settings', async () => {
  const { it, app, state } = phone();
  // The file is already on the phone, so the check leads straight to 'ready' without a download.
  it.found = 'a';
  await app.refresh();
  expect(state().kind).toBe('ready');
  void app.install();
  it.end('ERR_CHECKSUM');
  await settled();
  void app.retry();
  expect(state()).toMatchObject({ kind: 'downloading', received: 0 });
  it.end();
  await settled();

  it.allowed = false;
  await app.install();
  app.openInstallSettings();
  app.closePermission();
  it.comeBack();
  expect(state().kind).toBe('ready');
});

test('what befalls the download of a former package says nothing of the one offered now', async () => {
  const { it, app, state } = phone();
  await app.refresh();
  void app.download();
  // Kept because the second download will replace `end`, while the first one still has to be
  // finished later.
  const endFirst = it.end;
  it.offered = apk('b');
  await app.refresh();
  expect(state()).toMatchObject({ kind: 'available', info: { sha256: apk('b').sha256 } });

  // The first download ends by itself just when it is stopped for the second.
  it.end = () => {};
  void app.download();
  // This report belongs to package 'a', which is still running, while the state is about 'b'; the
  // count therefore stays at 0.
  it.send.onProgress?.({ received: 44_000_000, total: SIZE });
  expect(state()).toMatchObject({ kind: 'downloading', received: 0 });
  // Finishing 'a' doesn't make 'b' ready; it only lets the waiting download of 'b' start.
  endFirst();
  await settled();
  expect(state().kind).toBe('downloading');
  expect(it.calls).toEqual(
    ['a', 'b'].map(l => `download https://diary.example/${l}.apk ${l} ${SIZE}`),
  );
  it.send.onProgress?.({ received: 5, total: SIZE });
  expect(state()).toMatchObject({ received: 5 });
  app.cancel();
  // Still downloading, because the state follows the installer's rejection and not the call to
  // `cancel`.
  expect(state().kind).toBe('downloading');
  await settled();
  expect(state().kind).toBe('available');
});

test('checks run one at a time; without an answer all stays, without a package nothing is offered', async () => {
  const { it, app, state } = phone();
  await Promise.all([app.refresh(), app.refresh()]);
  // The second call finds the first still at work and returns without asking the server.
  expect(it.asked).toBe(1);
  it.offline = true;
  await app.refresh();
  expect(state().kind).toBe('available');
  it.offline = false;
  it.offered = null;
  await app.refresh();
  expect(state().kind).toBe('none');
});

test('where the app cannot be updated only a test build checks, and pretends what is installed', async () => {
  const usual = phone({ enabled: false });
  await usual.app.refresh();
  await usual.app.refresh({});
  usual.app.preview({ state: { kind: 'none' }, mode: 'browser' });
  // The empty `send` shows that no installer listeners were added either, and the preview was
  // ignored.
  expect([usual.it.asked, usual.it.send, usual.app.store.get().previewMode]).toEqual([0, {}, null]);

  const testing = phone({ enabled: false, devScreens: true });
  // Pretending '2' equals the offered '2', so nothing is needed. The empty object below leaves the
  // client's own '1' in place, and the package is offered.
  await testing.app.refresh({ runtimeVersion: '2' });
  expect([testing.it.asked, testing.state().kind]).toEqual([1, 'none']);
  await testing.app.refresh({});
  expect(testing.state().kind).toBe('available');
});

test('without the installer the browser gets the address', async () => {
  const { it, app, state } = phone({ hasInstaller: false });
  await app.refresh();
  await app.openInBrowser();
  await app.install();
  expect(it.calls).toEqual(['open https://diary.example/a.apk']);
  // The attempt is remembered even though the link failed to open, and `install` without an
  // installer changes nothing.
  expect([state().kind, app.store.get().openedInBrowser]).toEqual(['available', true]);
});
