import {
  createElement as createNode,
  type ReactElement,
  type ReactNode,
  type Ref,
  useMemo,
} from 'react';
import type { StyleProp } from 'react-native';
import createElement from 'react-native-web/dist/exports/createElement';
import UIManager from 'react-native-web/dist/exports/UIManager';
import * as forwarded from 'react-native-web/dist/modules/forwardedProps';

import StyleSheet from './StyleSheet';

/** Touches that move, sizes that are told, links: these the library's own elements do. */
const NEEDS_MORE = /^(on(Layout|Press|Responder|.*ShouldSet)|href|lang$|dir$)/;

const HANDED_ON: Record<string, unknown> = Object.assign(
  { pointerEvents: true, onScroll: true, onWheel: true },
  ...Object.values(forwarded),
);

const needs = new Map<string, boolean>();

/**
 * Whether a light element can stand for it. Names decide, not values: a handler that comes later
 * would else put another element in its place.
 */
export function isLight(props: object): boolean {
  for (const name in props) {
    let more = needs.get(name);
    if (more === undefined) needs.set(name, (more = NEEDS_MORE.test(name)));
    if (more) return false;
  }
  return true;
}

interface Node {
  tag: string;
  style: StyleProp<object>;
  ref: Ref<HTMLElement>;
}

/** Most elements have only a style and something inside: they skip the translation of all other properties. */
export function drawNode({ tag, style, ref }: Node, props: Record<string, unknown>): ReactElement {
  const others: Record<string, unknown> = { style, ref };
  let isPlain = true;
  for (const name in props) {
    if (name === 'style' || name === 'children' || !HANDED_ON[name]) continue;
    others[name] = props[name];
    isPlain = false;
  }
  const children = props.children as ReactNode;
  if (!isPlain) return createElement(tag, Object.assign(others, { children }));
  const [className, rest] = StyleSheet(style);
  return createNode(tag, { className, style: rest ?? undefined, ref }, children);
}

type Method = 'measure' | 'measureInWindow';

/** Whoever holds an element may ask for its place, as on the phone. */
export function useMeasurable<Held>(ref: Ref<Held>): Ref<HTMLElement> {
  return useMemo(() => ref && (node => hold(ref, node && measurable(node))), [ref]);
}

function hold<Held>(ref: NonNullable<Ref<Held>>, node: HTMLElement | null) {
  if (typeof ref === 'function') return ref(node as Held);
  ref.current = node as Held;
  return undefined;
}

function measurable(node: HTMLElement): HTMLElement {
  const ask = (method: Method) => (answer: unknown) => UIManager[method](node, answer);
  return Object.assign(node, {
    measure: ask('measure'),
    measureInWindow: ask('measureInWindow'),
    measureLayout: (from: unknown, answer: unknown, failed: unknown) =>
      UIManager.measureLayout(node, from, failed, answer),
  });
}
