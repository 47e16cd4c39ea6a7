import { checkOnReturn } from '@/more/updates/returnCheckService';
import { updates } from '@/platform/updates';

const settled = () => new Promise(setImmediate);

function phone(enabled = true) {
  const it = { now: 5, packageChecks: 0, checks: 0, answer: (_isNewer: boolean) => {}, fetched: 0 };
  const heard = { leave: () => {}, comeBack: () => {} };
  const stop = checkOnReturn({
    client: {
      ...updates,
      enabled,
      check: () => {
        it.checks += 1;
        return new Promise(resolve => (it.answer = resolve));
      },
      fetch: async () => void (it.fetched += 1),
    },
    refreshApk: async () => void (it.packageChecks += 1),
    now: () => it.now,
    onBackground: listener => {
      heard.leave = listener;
      return () => (heard.leave = () => {});
    },
    onForeground: listener => {
      heard.comeBack = listener;
      return () => (heard.comeBack = () => {});
    },
  });
  const away = (ms: number) => {
    heard.leave();
    it.now += ms / 2;
    heard.leave();
    it.now += ms / 2;
    heard.comeBack();
  };
  return { it, away, stop, checks: () => [it.packageChecks, it.checks] };
}

test('ten minutes away are followed by a check, one at a time', async () => {
  const { it, away, stop, checks } = phone();
  expect(checks()).toEqual([1, 0]);
  away(599_999);
  expect(checks()).toEqual([1, 0]);
  away(600_000);
  away(600_000);
  expect(checks()).toEqual([3, 1]);
  it.answer(true);
  await settled();
  expect(it.fetched).toBe(1);
  away(600_000);
  expect(checks()).toEqual([4, 2]);
  stop();
  away(600_000);
  expect(checks()).toEqual([4, 2]);
});

test('a build without updates checks nothing at all', () => {
  const { away, checks } = phone(false);
  away(600_000);
  expect(checks()).toEqual([0, 0]);
});
