/** "copied": there is no share sheet here, the text lies on the clipboard instead. */
export type ShareOutcome = 'shared' | 'dismissed' | 'copied';

/**
 * Takes a promise of the text as `copyText` does. Rejects when the text could be neither shared nor
 * copied.
 */
export async function shareText(_text: string | Promise<string>): Promise<ShareOutcome> {
  throw new Error('Nothing to share with');
}
