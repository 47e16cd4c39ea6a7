/** Does nothing on a phone: only in browsers does the toolkit leave keys unanswered. */
export function usePageKeys() {}
