import { atomic, classic, inline } from 'react-native-web/dist/exports/StyleSheet/compiler';
import { createSheet } from 'react-native-web/dist/exports/StyleSheet/dom';
import preprocess from 'react-native-web/dist/exports/StyleSheet/preprocess';
import { styleq } from 'styleq';
import { localizeStyle } from 'styleq/transform-localize-style';

interface Options {
  writingDirection?: string;
  shadow?: boolean;
  textShadow?: boolean;
}

/** Names of classes by property, for the library's own joining of styles. */
type Classes = Record<string, unknown>;

const SHADOWS = { shadow: true, textShadow: true };
const RESET = '$raw';

const sheet = createSheet();
/** Their classes are made when they are drawn first: most styles of a screen are never seen at the start. */
const waiting = new WeakMap<object, string>();
const compiled = new WeakMap<object, Classes>();

function compile(style: object, name: string): Classes {
  const [classes, rules] = name.includes(RESET)
    ? classic(style, name.split(RESET)[0])
    : atomic(preprocess(style, SHADOWS));
  for (const [texts, order] of rules) for (const text of texts) sheet.insert(text, order);
  compiled.set(style, classes);
  waiting.delete(style);
  return classes;
}

function classesOf(style: object): Classes | undefined {
  const name = waiting.get(style);
  return name === undefined ? compiled.get(style) : compile(style, name);
}

function joining({ writingDirection, ...wanted }: Options) {
  const shadows = { ...SHADOWS, ...wanted };
  const transform = (style: object) => {
    const classes = classesOf(style);
    return classes
      ? localizeStyle(classes, writingDirection === 'rtl')
      : preprocess(style, shadows);
  };
  return styleq.factory({ transform });
}

const usual = joining({});

/** What an element takes: the names of its classes, and the rest as a style of its own. */
function StyleSheet(styles: unknown, options?: Options): [string, object | null] {
  const [names, rest] = (options ? joining(options) : usual)(styles);
  return [names, rest && inline(rest, options?.writingDirection === 'rtl')];
}

function create<Styles extends Record<string, object>>(styles: Styles): Styles {
  for (const [name, style] of Object.entries(styles))
    if (!compiled.has(style)) waiting.set(style, name);
  return styles;
}

const absoluteFillObject = { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0 };

/** Stands for the library's own, which makes the classes of all styles as soon as their file runs. */
export default Object.assign(StyleSheet, {
  create,
  absoluteFillObject,
  absoluteFill: create({ all: { ...absoluteFillObject } }).all,
  compose: (first: unknown, second: unknown) => [first, second],
  flatten: (...styles: unknown[]): object =>
    Object.assign({}, ...styles.flat(Infinity).filter(style => typeof style === 'object')),
  getSheet: () => ({ id: sheet.id, textContent: sheet.getTextContent() }),
  hairlineWidth: 1,
});
