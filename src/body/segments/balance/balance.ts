import { round } from '@/foundation/language/round';
import { num, typo } from '@/foundation/language/russian';
import { fixedWeightText, signedWeightText } from '@/foundation/language/units';
import type { SegmentKey, SegmentReading, Tissue } from '@/records/accountRecords';
import { SEGMENT_KEYS, segmentMass } from '@/training-data/bodyNorms';

type Readings = readonly SegmentReading[] | null;

const PAIRS = [
  {
    label: 'Руки',
    right: { key: 'right_arm', name: 'правая рука' },
    left: { key: 'left_arm', name: 'левая рука' },
  },
  {
    label: 'Ноги',
    right: { key: 'right_leg', name: 'правая нога' },
    left: { key: 'left_leg', name: 'левая нога' },
  },
] as const;

const PLACES: Readonly<Record<SegmentKey, string>> = {
  right_arm: 'на правой руке',
  left_arm: 'на левой руке',
  trunk: 'на корпусе',
  right_leg: 'на правой ноге',
  left_leg: 'на левой ноге',
};

/** Percent; below it both sides count as equal. */
const EVEN = 0.5;
/** Percent that one side of the muscles may lack. */
const NORMAL = 5;
/** Kilograms; a smaller change of fat is not told. */
const TOLD_CHANGE = 0.05;

export type BalanceRow = ReturnType<typeof balanceRows>[number];

export function balanceRows(readings: Readings, tissue: Tissue) {
  return PAIRS.flatMap(pair => {
    const right = segmentMass(readings, tissue, pair.right.key);
    const left = segmentMass(readings, tissue, pair.left.key);
    if (right === null || left === null || Math.max(right, left) <= 0) return [];
    const difference = (Math.abs(right - left) / Math.max(right, left)) * 100;
    const even = difference < EVEN;
    const rightIsHeavier = right > left;
    const lesser = rightIsHeavier ? pair.left : pair.right;
    const verdict = typo(
      even
        ? tissue === 'muscle'
          ? 'равны'
          : 'жира поровну'
        : tissue === 'muscle'
          ? `${lesser.name} слабее ${rightIsHeavier ? 'правой' : 'левой'} на ${num(difference)}%`
          : `${PLACES[lesser.key]} жира на ${num(difference)}% меньше`,
    );
    const [rightText, leftText] = [fixedWeightText(right), fixedWeightText(left)];
    return {
      label: pair.label,
      right: rightText,
      left: leftText,
      verdict,
      /** Percent that the lesser side lacks. */
      difference,
      heavier: even ? null : rightIsHeavier ? 'right' : 'left',
      // Compared as it is written, because a red "5%" above the words "до 5% — норма" would be odd.
      bad: tissue === 'muscle' && round(difference, 1) > NORMAL,
      spoken: `${pair.label}: правая ${rightText}, левая ${leftText}, ${verdict}`,
    };
  });
}

/** Under the rows; empty when there is nothing to say. */
export function balanceNote(readings: Readings, before: Readings, tissue: Tissue): string {
  if (tissue === 'muscle') return typo('Разница до 5% — норма.');
  const changes = SEGMENT_KEYS.flatMap(key => {
    const now = segmentMass(readings, 'fat', key);
    const then = segmentMass(before, 'fat', key);
    return now === null || then === null ? [] : { key, change: now - then };
  });
  const [first, ...others] = changes;
  if (!first) return '';
  const most = others.reduce(
    (top, next) => (Math.abs(next.change) > Math.abs(top.change) ? next : top),
    first,
  );
  if (Math.abs(most.change) < TOLD_CHANGE) {
    return typo('С прошлого замера жир по сегментам почти не изменился.');
  }
  const change = signedWeightText(most.change);
  return typo(`С прошлого замера больше всего изменился жир ${PLACES[most.key]}, ${change}.`);
}
