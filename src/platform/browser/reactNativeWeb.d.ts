/** The parts of react-native-web that our lighter elements are made of. */

declare module 'react-native-web/dist/exports/StyleSheet' {
  import type { StyleProp } from 'react-native';
  interface Sheet {
    create<Styles extends object>(styles: Styles): Styles;
    /** The class names and the rest, as an element takes them. */
    (style: StyleProp<object>, options?: object): [string, object | null];
  }
  const StyleSheet: Sheet;
  export default StyleSheet;
}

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
  export default function preprocess(style: object): object;
}

declare module 'react-native-web/dist/exports/StyleSheet/compiler/createReactDOMStyle' {
  export default function createReactDOMStyle(
    style: object,
    isInline: boolean,
  ): Record<string, string>;
}
