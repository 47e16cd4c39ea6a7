/** The phone's engine lacks what is deleted here; `.oxlintrc.json` refuses the same names in the app's code. */
const typedArray = Object.getPrototypeOf(Uint8Array.prototype);
const lacking = [
  [Array.prototype, 'toSorted'],
  [Array, 'fromAsync'],
  [typedArray, 'toSorted', 'toReversed', 'with'],
  [RegExp, 'escape'],
  [ArrayBuffer.prototype, 'resize', 'resizable', 'maxByteLength'],
  [globalThis, 'Atomics'],
  [
    Intl,
    'PluralRules',
    'ListFormat',
    'RelativeTimeFormat',
    'Segmenter',
    'DisplayNames',
    'Locale',
    'DurationFormat',
    'supportedValuesOf',
  ],
];
for (const [owner, ...names] of lacking) for (const name of names) delete owner[name];
