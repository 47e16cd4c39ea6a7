export { Pressable as PressArea } from 'react-native';
