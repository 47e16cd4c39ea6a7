import {
  type ComponentRef,
  type ForwardedRef,
  forwardRef,
  type ReactElement,
  type ReactNode,
  type Ref,
  useContext,
} from 'react';
import type { TextProps } from 'react-native';
import FullText from 'react-native-web/dist/exports/Text';
import InText from 'react-native-web/dist/exports/Text/TextAncestorContext';

import { drawNode, isLight, useMeasurable } from './elements';
import StyleSheet from './StyleSheet';

type Held = ForwardedRef<ComponentRef<typeof FullText>>;

/** A text of its own in place of react-native-web's, which is four components and as many effects. */
const Text = forwardRef<ComponentRef<typeof FullText>, TextProps>(function Text(props, ref) {
  return useText(ref)(props);
});

/** Draws a text as a part of the component that calls it: most of a list's time goes into its many components. */
export function useText(ref: Held = null): (props: TextProps) => ReactElement {
  const inText = useContext(InText);
  const node = useMeasurable(ref);
  return props =>
    isLight(props) ? drawText(props, inText, node) : <FullText {...props} ref={ref} />;
}

function drawText(props: TextProps, inText: boolean, node: Ref<HTMLElement>): ReactElement {
  const { numberOfLines: lines = 0, selectable, children } = props;
  const style = [
    inText ? styles.textHasAncestor$raw : styles.text$raw,
    lines === 1 && styles.oneLine,
    lines > 1 && [styles.lines, { WebkitLineClamp: lines }],
    props.style,
    selectable !== undefined && (selectable ? styles.selectable : styles.notSelectable),
  ];
  const text = drawNode(
    { tag: inText ? 'span' : 'div', style, ref: node },
    props as Record<string, unknown>,
  );
  return inText || isWords(children) ? text : <InText value>{text}</InText>;
}

function isWords(node: ReactNode): boolean {
  return Array.isArray(node) ? node.every(isWords) : typeof node !== 'object' || node === null;
}

const text = {
  backgroundColor: 'transparent',
  border: '0 solid black',
  boxSizing: 'border-box',
  color: 'black',
  display: 'inline',
  font: '14px System',
  listStyle: 'none',
  margin: 0,
  padding: 0,
  position: 'relative',
  textAlign: 'start',
  textDecoration: 'none',
  whiteSpace: 'pre-wrap',
  wordWrap: 'break-word',
};

const styles = StyleSheet.create({
  text$raw: text,
  textHasAncestor$raw: {
    ...text,
    color: 'inherit',
    font: 'inherit',
    textAlign: 'inherit',
    whiteSpace: 'inherit',
  },
  oneLine: {
    maxWidth: '100%',
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
    wordWrap: 'normal',
  },
  lines: {
    display: '-webkit-box',
    maxWidth: '100%',
    overflow: 'clip',
    textOverflow: 'ellipsis',
    WebkitBoxOrient: 'vertical',
  },
  selectable: { userSelect: 'text' },
  notSelectable: { userSelect: 'none' },
});

export default Text;
