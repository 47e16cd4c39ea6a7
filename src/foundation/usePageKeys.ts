/** Only in the browser does the toolkit leave keys unanswered. */
export function usePageKeys() {}
