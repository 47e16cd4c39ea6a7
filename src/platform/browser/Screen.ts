import { createContext } from 'react';
import { View } from 'react-native';

/**
 * The library draws screens of its own on phones only. In browsers its file would bring all lists
 * and motions of React Native along at each start.
 */
export { View as default, View as InnerScreen, View as NativeScreen };
export const ScreenContext = createContext(View);
