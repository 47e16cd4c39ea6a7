import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { type StyleProp, View, type ViewInstance, type ViewStyle } from 'react-native';

interface HintRoomProps {
  /** Told how far what lies below has been pushed down, or has come back up. */
  onRoom?: (by: number) => void;
  /** Between it and what follows in a list. */
  gap?: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Lets a screen hold its place while a hint over it comes and goes. */
export function HintRoom({ onRoom, gap = 0, style, children }: HintRoomProps) {
  const room = useRef<ViewInstance>(null);
  useLayoutEffect(() => {
    const height = room.current?.getBoundingClientRect().height ?? 0;
    onRoom?.(height + gap);
    return () => onRoom?.(-height - gap);
  }, [onRoom, gap]);
  return (
    <View ref={room} collapsable={false} style={style}>
      {children}
    </View>
  );
}
