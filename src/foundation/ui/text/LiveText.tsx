/** The phone itself says aloud what changes. */
export { Text as LiveText } from 'react-native';
