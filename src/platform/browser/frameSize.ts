import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';

interface Size {
  width: number;
  height: number;
}

/** The app fills its window; the router's own provider would measure that anew for each of its frames. */
export const useFrameSize = <T>(select: (size: Size) => T): T => select(useWindowDimensions());

interface FrameSizeProviderProps {
  render: (measuring: object) => ReactNode;
}

export const FrameSizeProvider = ({ render }: FrameSizeProviderProps) => render({});
