/** @jest-environment jsdom */
import { holdPointer } from '@/workout-ui/lift/heldPointer.web';

test('a card follows the finger that has lifted it, then the one that stays, and no other', () => {
  const area = document.createElement('div');
  // The test's browser can't capture pointers.
  Object.assign(area, { hasPointerCapture: () => true });
  const moves: number[] = [];
  let held = false;
  const letGo = holdPointer(
    area,
    () => held,
    y => void moves.push(y),
  );
  const point = (type: string, pointerId: number, clientY = 0) =>
    area.dispatchEvent(Object.assign(new MouseEvent(type, { clientY }), { pointerId }));

  // The first on the screen is a thumb that rests beside the list.
  point('pointerdown', 2);
  point('pointermove', 2, 10);
  held = true;
  point('pointermove', 2, 20);
  point('pointerdown', 3);
  point('pointermove', 3, 30);
  point('pointermove', 2, 40);
  point('pointerup', 2);
  point('pointermove', 3, 50);
  letGo();
  point('pointermove', 3, 60);
  expect(moves).toEqual([20, 40, 50]);
});
