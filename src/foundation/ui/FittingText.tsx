/** A text that shrinks to its place: the phone does it by itself. */
export { Text as FittingText } from 'react-native';
