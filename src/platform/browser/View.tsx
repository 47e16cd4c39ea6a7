import {
  type ComponentRef,
  type ForwardedRef,
  forwardRef,
  type ReactElement,
  useContext,
} from 'react';
import type { ViewProps } from 'react-native';
import InText from 'react-native-web/dist/exports/Text/TextAncestorContext';
import FullView from 'react-native-web/dist/exports/View';

import { drawNode, isLight, useMeasurable } from './elements';
import StyleSheet from './StyleSheet';

type Held = ForwardedRef<ComponentRef<typeof FullView>>;

/** A box of its own in place of react-native-web's, which sets up four effects for each. */
const View = forwardRef<ComponentRef<typeof FullView>, ViewProps>(function View(props, ref) {
  return useBox(props, ref);
});

/** Draws a box as a part of the component that calls it. */
export function useBox(props: ViewProps, ref: Held = null): ReactElement {
  const inText = useContext(InText);
  const node = useMeasurable(ref);
  if (!isLight(props)) return <FullView {...props} ref={ref} />;
  const style = [styles.view$raw, inText && styles.inline, props.style];
  return drawNode({ tag: 'div', style, ref: node }, props as Record<string, unknown>);
}

const styles = StyleSheet.create({
  view$raw: {
    alignContent: 'flex-start',
    alignItems: 'stretch',
    backgroundColor: 'transparent',
    border: '0 solid black',
    boxSizing: 'border-box',
    display: 'flex',
    flexBasis: 'auto',
    flexDirection: 'column',
    flexShrink: 0,
    listStyle: 'none',
    margin: 0,
    minHeight: 0,
    minWidth: 0,
    padding: 0,
    position: 'relative',
    textDecoration: 'none',
    zIndex: 0,
  },
  inline: { display: 'inline-flex' },
});

export default View;
