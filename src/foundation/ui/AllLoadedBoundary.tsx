import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

/** After this time the blocks show what they have: a signal may be too weak for the rest. */
const TIMEOUT_MS = 5000;

/** Tells that a block isn't whole yet; the returned function takes that back. */
const TogetherContext = createContext<(() => () => void) | null>(null);

interface TogetherProps {
  /** Stands there until the blocks are shown. */
  meanwhile: ReactNode;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Shows its blocks once all of them are whole: one that came or grew later would move the others. */
export function AllLoadedBoundary({ meanwhile, style, children }: TogetherProps) {
  const [shown, setShown] = useState(false);
  const [changes, lookAgain] = useReducer((count: number) => count + 1, 0);
  const unfinished = useRef(0);
  const join = useCallback(() => {
    unfinished.current += 1;
    return () => {
      unfinished.current -= 1;
      lookAgain();
    };
  }, []);
  // The effects of the blocks run before this one, so it knows of all that are not whole.
  useLayoutEffect(() => {
    if (unfinished.current === 0) setShown(true);
  }, [changes]);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <TogetherContext value={join}>
      {!shown && meanwhile}
      <View style={[style, !shown && styles.hidden]}>{children}</View>
    </TogetherContext>
  );
}

/** For a block that may stand in `AllLoadedBoundary`: as long as it is loading, its size isn't known. */
export function useGroupLoading(loading: boolean) {
  const join = useContext(TogetherContext);
  useLayoutEffect(() => (loading ? join?.() : undefined), [loading, join]);
}

const styles = StyleSheet.create({ hidden: { display: 'none' } });
