/** Safari 15, Chrome 109 or Firefox 102 lacks what is deleted here; `public/index.html` brings what the app needs. */
const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
const lacking = [
  [Array.prototype, 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with'],
  [Array, 'fromAsync'],
  [iterator, 'map', 'filter', 'find', 'some', 'every', 'reduce', 'forEach', 'toArray'],
  [Set.prototype, 'union', 'intersection', 'difference', 'isSubsetOf', 'isSupersetOf'],
  [Object, 'groupBy'],
  [Map, 'groupBy'],
  [Promise, 'withResolvers', 'try'],
  [URL, 'canParse', 'parse'],
  [AbortSignal, 'any', 'timeout'],
  [Element.prototype, 'checkVisibility'],
  [Document.prototype, 'adoptedStyleSheets'],
  [window, 'requestIdleCallback'],
];
// In a tab that the browser itself opens this may run late: its page has already brought what it needs.
if (!document.head)
  for (const [owner, ...names] of lacking) for (const name of names) delete owner[name];
