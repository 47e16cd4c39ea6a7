import {
  type ComponentRef,
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useRef,
} from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

type Part = ComponentRef<typeof View>;

/** Scrolls the page around until all of a part is in sight. */
export const RevealContext = createContext<(part: Part) => void>(() => {});

/** Scrolls its content into sight when it opens at the lower edge. */
export function ScrollIntoView({
  style,
  children,
}: {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}) {
  const reveal = useContext(RevealContext);
  const place = useRef<Part>(null);
  useEffect(() => {
    if (place.current) reveal(place.current);
  }, [reveal]);
  return (
    <View ref={place} collapsable={false} style={style}>
      {children}
    </View>
  );
}
