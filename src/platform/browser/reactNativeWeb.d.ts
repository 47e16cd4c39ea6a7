/** The parts of react-native-web that our lighter elements are made of. */

declare module 'react-native-web/dist/exports/createElement' {
  import type { ReactElement } from 'react';
  export default function createElement(element: string, props: object): ReactElement;
}

declare module 'react-native-web/dist/exports/UIManager' {
  const UIManager: Record<
    'measure' | 'measureInWindow' | 'measureLayout',
    (...rest: unknown[]) => void
  >;
  export default UIManager;
}

declare module 'react-native-web/dist/exports/Text/TextAncestorContext' {
  import type { Context } from 'react';
  const TextAncestorContext: Context<boolean>;
  export default TextAncestorContext;
}

declare module 'react-native-web/dist/exports/View' {
  export { View as default } from 'react-native';
}

declare module 'react-native-web/dist/exports/Text' {
  export { Text as default } from 'react-native';
}

declare module 'react-native-web/dist/modules/forwardedProps' {
  export const defaultProps: Record<string, true>;
}

declare module 'react-native-web/dist/exports/StyleSheet/preprocess' {
  export default function preprocess(style: object, wanted?: object): object;
}

declare module 'react-native-web/dist/exports/StyleSheet/compiler/createReactDOMStyle' {
  export default function createReactDOMStyle(
    style: object,
    isInline: boolean,
  ): Record<string, string>;
}

declare module 'react-native-web/dist/exports/StyleSheet/compiler' {
  type Compiled = [classes: Record<string, unknown>, rules: [texts: string[], order: number][]];
  export const atomic: (style: object) => Compiled;
  export const classic: (style: object, name?: string) => Compiled;
  export const inline: (style: object, isRTL: boolean) => object;
}

declare module 'react-native-web/dist/exports/StyleSheet/dom' {
  export const createSheet: (place?: HTMLElement) => {
    id: string;
    insert: (rule: string, order: number) => void;
    getTextContent: () => string;
  };
}

declare module 'styleq' {
  type Join = (styles: unknown) => [string, object | null];
  export const styleq: { factory: (options: { transform: (style: object) => object }) => Join };
}

declare module 'styleq/transform-localize-style' {
  export const localizeStyle: (classes: object, isRTL: boolean) => object;
}

declare module 'react-native-web/dist/exports/render' {
  export const hydrate: (element: unknown, place: HTMLElement) => unknown;
}

declare module 'react-dom' {
  export const flushSync: (draw: () => void) => void;
}

declare module 'react-dom/client' {
  export interface Root {
    render: (element: unknown) => void;
    unmount: () => void;
  }
  export const createRoot: (place: HTMLElement) => Root;
}
