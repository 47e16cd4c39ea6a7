/** A toast or an error, heard as soon as it is there: the phone does it by itself. */
export { Text as LiveText } from 'react-native';
