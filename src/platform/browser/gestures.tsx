import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import type * as GestureLibrary from 'react-native-gesture-handler';

type Library = typeof GestureLibrary;

let library: Library | undefined;

/** The library is large, and the first page has nothing to drag: it comes with the other screens. */
export const bringGestures = (whole: Library) => void (library = whole);

/** Hooks must stay the same from one drawing to the next. */
const useLibrary = () => useState(() => library)[0];

export const useNativeGesture = (config: Parameters<Library['useNativeGesture']>[0]) =>
  useLibrary()?.useNativeGesture(config);

export const usePanGesture = (config: Parameters<Library['usePanGesture']>[0]) =>
  useLibrary()?.usePanGesture(config);

export const useSimultaneousGestures = (
  ...gestures: Parameters<Library['useSimultaneousGestures']>
) => useLibrary()?.useSimultaneousGestures(...gestures);

export function GestureDetector(props: ComponentProps<Library['GestureDetector']>) {
  const Detector = useLibrary()?.GestureDetector;
  return Detector && props.gesture ? <Detector {...props} /> : props.children;
}

export const GestureHandlerRootView = View;
