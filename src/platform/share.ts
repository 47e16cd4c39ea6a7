export interface SharedText {
  message: string;
  url?: string;
  title?: string;
}

/** "copied": there is no share sheet here, the text lies on the clipboard instead. */
export type ShareOutcome = 'shared' | 'dismissed' | 'copied';

/** Rejects when the text could be neither shared nor copied. */
export async function shareText(_text: SharedText): Promise<ShareOutcome> {
  throw new Error('Nothing to share with');
}
