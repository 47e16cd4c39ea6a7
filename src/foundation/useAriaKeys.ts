/** Does nothing on a phone: only in browsers does react-native-web leave keys unanswered. */
export function useAriaKeys() {}
