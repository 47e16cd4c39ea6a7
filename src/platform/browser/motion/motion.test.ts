import { MovingValue, readFrom } from './movingValue';
import { Easing, interpolate, type Motion, withDelay, withSpring, withTiming } from './paths';

const linear = { easing: Easing.linear };

/** Where it is after so many milliseconds, from 0 on; «there» once it has arrived. */
const follow = (motion: Motion, moments: number[]) => {
  const path = motion.begin(0);
  return moments.map(ms => {
    const { value, isThere } = path(ms);
    return `${Math.round(value * 100) / 100}${isThere ? ' there' : ''}`;
  });
};

test.each([
  ['a timing', withTiming(10, { duration: 100, ...linear }), ['0', '5', '10 there']],
  ['at once', withTiming(10, { duration: 0 }), ['10 there', '10 there', '10 there']],
  ['a delay', withDelay(50, withTiming(10, { duration: 50, ...linear })), ['0', '0', '10 there']],
])('%s', (_, motion, expected) => {
  expect(follow(motion, [0, 50, 100])).toEqual(expected);
});

test('a spring swings past its end, a clamped one stops there', () => {
  const spring = { stiffness: 300, damping: 10, mass: 1 };
  const way = (motion: Motion) => {
    const path = motion.begin(100);
    return Array.from({ length: 200 }, (_, step) => path(step * 10));
  };
  const free = way(withSpring(0, spring));
  expect(Math.min(...free.map(({ value }) => value))).toBeLessThan(-10);
  expect(free.at(-1)).toEqual({ value: 0, isThere: true });
  const clamped = way(withSpring(0, { ...spring, overshootClamping: true }));
  expect(Math.min(...clamped.map(({ value }) => value))).toBe(0);
  expect(clamped.findIndex(({ isThere }) => isThere)).toBeLessThan(20);
});

test('values between the given ones', () => {
  const at = (x: number, beyond?: string) => interpolate(x, [0, 1, 3], [0, 10, 50], beyond);
  expect([at(0), at(0.5), at(1), at(2), at(3)]).toEqual([0, 5, 10, 30, 50]);
  expect([at(4), at(4, 'clamp'), at(-1), at(-1, 'clamp')]).toEqual([70, 50, -10, 0]);
});

test('a value tells those who follow it once for several changes, and whether its motion was left to end', async () => {
  let frame: () => void = () => {};
  Object.assign(globalThis, {
    requestAnimationFrame: (step: () => void) => void (frame = step),
    cancelAnimationFrame: () => void (frame = () => {}),
  });
  const value = new MovingValue(0);
  const told = jest.fn();
  const ends: boolean[] = [];
  const { result, asked } = readFrom(() => value.get() + 1);
  expect(result).toBe(1);
  for (const followed of asked) followed.listeners.add(told);
  value.set(1);
  value.set(2);
  expect(told).not.toHaveBeenCalled();
  await Promise.resolve();
  expect(told).toHaveBeenCalledTimes(1);

  value.set(withTiming(5, { duration: 0 }, finished => ends.push(finished)));
  frame();
  expect(value.get()).toBe(5);
  value.set(withTiming(9, { duration: 1000 }, finished => ends.push(finished)));
  value.set(7);
  frame();
  expect([value.get(), ...ends]).toEqual([7, true, false]);
});
