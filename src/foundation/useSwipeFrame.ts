import { type ComponentRef, useRef } from 'react';
import type { View } from 'react-native';

const markSwipe = () => {};

/** The frame of a pager, and what it calls when a finger begins to turn its pages. A phone has no clicks to hold back. */
export const useSwipeFrame = () => ({ frame: useRef<ComponentRef<typeof View>>(null), markSwipe });
