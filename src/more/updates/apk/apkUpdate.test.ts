/*
 * Checks the pure part of the update with tables of inputs and expected outputs: parsing a server
 * record, deciding whether a package is needed, moving from state to state, and deriving texts,
 * bar and dot. One valid record is parsed at the top, and the sample states are built from the
 * result. No installer, network or store takes part, so the cases don't depend on each other or on
 * their order.
 */
import { plainSpaces } from '@/foundation/language/russian';
import { type ApkInfo, needsNewApk, parseApkInfo } from '@/more/updates/apk/apkInfo';
import {
  type ApkUpdateAction,
  type ApkUpdateError,
  type ApkUpdateState,
  apkUpdateDot,
  apkUpdateVisible,
  NO_APK_UPDATE,
  reduceApkUpdate,
} from '@/more/updates/apk/apkUpdate';
import { describeApkUpdate, megabytes } from '@/more/updates/apk/apkUpdateTexts';

/**
 * A valid answer in the server's own field names; the fault cases override one field of it at a
 * time. The spaces around `notes` are deliberate: the parser trims only to see whether anything is
 * left, and returns the text as it came.
 */
const record = {
  version: '0.7.0',
  version_code: 25,
  runtime_version: '2',
  size: 45_000_000,
  sha256: 'a'.repeat(64),
  url: 'https://diary.example/app.apk',
  notes: ' Новое ',
};
const info = parseApkInfo(record) as ApkInfo;
/**
 * Differs from `info` in the digest alone, which is enough for the reducer to treat it as another
 * package.
 */
const other = { ...info, sha256: 'b'.repeat(64) };

test('a record that breaks a rule offers nothing', () => {
  expect(info).toMatchObject({ versionCode: 25, runtimeVersion: '2', notes: ' Новое ' });
  expect(parseApkInfo({ ...record, notes: ' \n' })?.notes).toBeNull();
  // One broken rule each: a version that isn't text, a count of zero, an empty runtime version, a
  // fractional size, a digest in capitals and an address that isn't http or https.
  const faults = [
    { version: 7 },
    { version_code: 0 },
    { runtime_version: '' },
    { size: 4.5 },
    { sha256: 'A'.repeat(64) },
    { url: 'file:///sdcard/app.apk' },
  ];
  for (const fault of faults) expect(parseApkInfo({ ...record, ...fault })).toBeNull();
  expect([parseApkInfo(null), parseApkInfo('x')]).toEqual([null, null]);
});

// '10' against '2' is newer because digits are compared as numbers; as text '10' would sort first.
// An unknown version code skips that comparison, so '1' against '2' is refused by the runtime
// version alone. '9.x' and '1.x' aren't plain digits, so being different is enough once the code
// has grown from 20 to 25.
test.each<[string | null, number | null, string, number, boolean]>([
  ['2', 20, '10', 25, true],
  ['2', null, '1', 99, false],
  ['2', 20, '2', 25, false],
  ['2', 25, '3', 25, false],
  [null, null, '3', 25, false],
  ['9.x', 20, '1.x', 25, true],
])('installed %p (%p), offered %p (%p): newer is %p', (has, code, runtimeVersion, offered, is) => {
  const installed = { runtimeVersion: has, versionCode: code };
  expect(needsNewApk(installed, { ...info, runtimeVersion, versionCode: offered })).toBe(is);
});

const total = info.size;
const available: ApkUpdateState = { kind: 'available', info };
const half: ApkUpdateState = { kind: 'downloading', info, received: 18_000_000, total };
const ready: ApkUpdateState = { kind: 'ready', info };
const permission: ApkUpdateState = { kind: 'permission', info };
const installing: ApkUpdateState = { kind: 'installing', info };
/**
 * The defaults match what the reducer builds for a failed installation: step 'install' and no
 * bytes to go on from.
 */
const failed = (
  error: ApkUpdateError,
  step: 'download' | 'install' = 'install',
  received = 0,
): ApkUpdateState => ({ kind: 'error', info, error, step, received });
/**
 * The installed runtime version '1' is older than the offered '2', so a check with `info` or
 * `other` finds the package needed.
 */
const checked = (found: ApkInfo | null, downloaded = false): ApkUpdateAction => ({
  type: 'checked',
  info: found,
  installed: { runtimeVersion: '1', versionCode: null },
  downloaded,
});

// The retry rows show the three ways on: a lost connection resumes at 18,000,000 bytes, a broken
// file starts again from 0, and a cancelled installation returns to 'ready' with its file. The
// progress row reports 99 of 50 bytes and expects 50.
test.each<[ApkUpdateState, ApkUpdateAction, ApkUpdateState]>([
  [NO_APK_UPDATE, checked(info), available],
  [NO_APK_UPDATE, checked(info, true), ready],
  [available, checked(info, true), ready],
  [half, checked(other), { kind: 'available', info: other }],
  [installing, checked(null), NO_APK_UPDATE],
  [available, { type: 'download' }, { ...half, received: 0 }],
  [half, { type: 'progress', received: 99, total: 50 }, { ...half, received: 50, total: 50 }],
  [half, { type: 'downloaded' }, ready],
  [half, { type: 'cancel' }, available],
  [half, { type: 'failed', error: 'network' }, failed('network', 'download', 18_000_000)],
  [half, { type: 'failed', error: 'checksum' }, failed('checksum', 'download')],
  [ready, { type: 'needs-permission' }, permission],
  [ready, { type: 'install' }, installing],
  [permission, { type: 'cancel' }, ready],
  [permission, { type: 'permission', granted: true }, installing],
  [permission, { type: 'permission', granted: false }, failed('permission-denied')],
  [installing, { type: 'install-result', outcome: 'cancelled' }, failed('install-cancelled')],
  [installing, { type: 'install-result', outcome: 'failed' }, failed('install-failed')],
  [installing, { type: 'failed', error: 'checksum' }, failed('checksum')],
  [failed('network', 'download', 18_000_000), { type: 'retry' }, half],
  [failed('checksum'), { type: 'retry' }, { ...half, received: 0 }],
  [failed('install-cancelled'), { type: 'retry' }, ready],
])('%j + %j', (before, action, after) => {
  expect(reduceApkUpdate(before, action)).toEqual(after);
});

test.each<[ApkUpdateState, ApkUpdateAction]>([
  [NO_APK_UPDATE, { type: 'download' }],
  [NO_APK_UPDATE, checked(null)],
  [half, checked(info, true)],
  [half, { type: 'download' }],
  [ready, { type: 'cancel' }],
  [ready, { type: 'progress', received: 1, total: 2 }],
  [available, { type: 'downloaded' }],
  [available, { type: 'install' }],
  [available, { type: 'failed', error: 'network' }],
])('%j stays the very same after %j', (state, action) => {
  // `toBe` compares identity, not content: the store skips its write only when the reducer hands
  // back the very same object.
  expect(reduceApkUpdate(state, action)).toBe(state);
});

const INSTALLER = { mode: 'install', openedInBrowser: false, workoutActive: false } as const;
const TRAINING = { ...INSTALLER, workoutActive: true };
const BROWSER = { ...INSTALLER, mode: 'browser' } as const;

test.each<[ApkUpdateState, Parameters<typeof describeApkUpdate>[1], string[]]>([
  [
    available,
    INSTALLER,
    ['Нужна новая версия приложения', '45 МБ', '0.7.0 · 45 МБ. Данные сохранятся.', 'Скачать'],
  ],
  [
    half,
    INSTALLER,
    ['Скачиваю 0.7.0', '18 из 45 МБ', '18 из 45 МБ · можно пользоваться приложением', 'Отмена'],
  ],
  [
    ready,
    TRAINING,
    [
      'Версия 0.7.0 скачана',
      'Данные сохранятся',
      'Установить можно после тренировки. Данные сохранятся.',
    ],
  ],
  [
    failed('network', 'download', 18_000_000),
    INSTALLER,
    [
      'Не удалось скачать',
      'Нет связи. Скачано 18 из 45 МБ.',
      'Нет связи. Скачано 18 из 45 МБ — продолжим с этого места.',
      'Повторить',
    ],
  ],
  [
    failed('permission-denied'),
    TRAINING,
    [
      'Установка не разрешена',
      'Установить можно после тренировки.',
      'Установить можно после тренировки.',
    ],
  ],
  [
    half,
    BROWSER,
    [
      'Нужна новая версия приложения',
      '45 МБ, откроется браузер',
      '0.7.0 · 45 МБ. Скачается в браузере, данные сохранятся.',
      'Скачать',
    ],
  ],
  [
    available,
    { ...BROWSER, openedInBrowser: true },
    [
      'Откройте скачанный файл',
      'Vandelorix-0.7.0.apk в «Загрузках». Данные сохранятся.',
      'Vandelorix-0.7.0.apk в «Загрузках». Данные сохранятся.',
      'Скачать ещё раз',
    ],
  ],
])('%j in %j reads', (state, situation, texts) => {
  const view = describeApkUpdate(state, situation);
  // Missing texts are dropped before the comparison, so a row with three strings expects one of
  // the four to be absent. Spaces are made plain so that the expected strings can be typed
  // normally.
  const shown = [view?.title, view?.barHint, view?.rowHint, view?.action?.label];
  expect(shown.flatMap(text => (text ? [plainSpaces(text)] : []))).toEqual(texts);
});

test('sizes are whole megabytes, and what is not empty has at least one', () => {
  // 300,000 bytes would round to 0 but count as 1, and 1,500,000 round up to 2. Zero, negative and
  // NaN sizes all give '0'.
  expect([0, -1, NaN, 300_000, 1_500_000].map(megabytes)).toEqual(['0', '0', '0', '1', '2']);
});

test('a closed bar leaves a dot, and comes back only for a download', () => {
  // Each pair is the bar first, then the dot. They are never both true, and a workout hides both,
  // even during a download.
  const sight = (state: ApkUpdateState, dismissed: boolean, workoutActive = false) => [
    apkUpdateVisible(state, { dismissed, workoutActive }),
    apkUpdateDot(state, { dismissed, workoutActive }),
  ];
  expect(sight(available, false)).toEqual([true, false]);
  expect(sight(available, true)).toEqual([false, true]);
  expect(sight(half, true)).toEqual([true, false]);
  expect(sight(half, true, true)).toEqual([false, false]);
  expect(sight(NO_APK_UPDATE, true)).toEqual([false, false]);
});
