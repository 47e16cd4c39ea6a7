import {
  type ComponentProps,
  forwardRef,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { View, type ViewInstance } from 'react-native';
import createReactDOMStyle from 'react-native-web/dist/exports/StyleSheet/compiler/createReactDOMStyle';
import preprocess from 'react-native-web/dist/exports/StyleSheet/preprocess';

import { type Followed, readFrom } from './movingValue';

type Look = Record<string, unknown>;
/** In the browser's own words. */
type CssLook = Record<string, string>;

/** A style that is written straight to the page whenever a value that it follows changes. */
class MovingStyle {
  readonly nodes = new Set<HTMLElement>();
  private followed = new Set<Followed>();
  private written: string[] = [];

  constructor(private compute: () => Look) {}

  now = (): Look => this.compute();

  follow(compute: () => Look) {
    this.compute = compute;
    this.write();
  }

  leave() {
    for (const value of this.followed) value.listeners.delete(this.write);
    this.followed.clear();
  }

  write = () => {
    const { result, asked } = readFrom(this.compute);
    this.leave();
    this.followed = asked;
    for (const value of asked) value.listeners.add(this.write);
    const look = createReactDOMStyle(preprocess(result), true);
    const gone = this.written.filter(name => !(name in look));
    this.written = Object.keys(look);
    for (const { style } of this.nodes) {
      for (const name of gone) Reflect.set(style, name, '');
      for (const name of this.written) Reflect.set(style, name, look[name]);
    }
  };
}

export function useAnimatedStyle(compute: () => Look): MovingStyle {
  const [style] = useState(() => new MovingStyle(compute));
  useLayoutEffect(() => {
    style.follow(compute);
    return () => style.leave();
  });
  return style;
}

const CSS_MOTION = /^(transition|animation)/;
const frames = new Map<string, string>();

const cssName = (name: string) => name.replaceAll(/[A-Z]/g, letter => `-${letter.toLowerCase()}`);

/** Browsers know a motion from one look to another by its name only. */
function namedFrames(looks: object): string {
  const rules = Object.entries(looks).map(([moment, look]) => {
    const css = Object.entries(look as CssLook).map(([name, value]) => `${cssName(name)}:${value}`);
    return `${moment}{${css.join(';')}}`;
  });
  const key = rules.join('');
  const name = frames.get(key) ?? `motion-${frames.size}`;
  if (!frames.has(key)) {
    frames.set(key, name);
    const sheet = document.createElement('style');
    sheet.textContent = `@keyframes ${name}{${key}}`;
    document.head.append(sheet);
  }
  return name;
}

function cssValue(name: string, value: unknown): unknown {
  if (name === 'animationName' && typeof value === 'object' && value) return namedFrames(value);
  if (name === 'transitionProperty') return [value].flat().map(String).map(cssName).join(', ');
  return typeof value === 'number' && /(Duration|Delay)$/.test(name) ? `${value}ms` : value;
}

/** The library's motions in the browser's own words. */
function cssMotion(style: object): object {
  const names = Object.keys(style).filter(name => CSS_MOTION.test(name));
  if (names.length === 0) return style;
  const inWords = names.map(name => [name, cssValue(name, Reflect.get(style, name))]);
  return { ...style, ...Object.fromEntries(inWords) };
}

function partsOf(style: unknown): object[] {
  if (Array.isArray(style)) return style.flatMap(partsOf);
  return style ? [style] : [];
}

export const MovingView = forwardRef<ViewInstance, ComponentProps<typeof View>>(function MovingView(
  { style, ...props },
  ref,
) {
  const node = useRef<ViewInstance>(null);
  useImperativeHandle(ref, () => node.current as ViewInstance);
  const parts = partsOf(style);
  const moving = parts.filter(part => part instanceof MovingStyle);
  useLayoutEffect(() => {
    const element = node.current as unknown as HTMLElement;
    for (const part of moving) part.nodes.add(element);
    return () => {
      for (const part of moving) part.nodes.delete(element);
    };
  });
  const looks = parts.map(part => (part instanceof MovingStyle ? part.now() : cssMotion(part)));
  return <View {...props} ref={node} style={looks} />;
});
