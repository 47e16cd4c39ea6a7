export { getRandomValues as fillWithRandomBytes } from 'expo-crypto';
