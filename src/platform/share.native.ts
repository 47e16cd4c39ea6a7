import { Share } from 'react-native';

import type { SharedText, ShareOutcome } from './share';

/** Android's share sheet takes one text, so the link follows the message. */
export async function shareText({ message, url, title }: SharedText): Promise<ShareOutcome> {
  const text = url ? `${message}\n${url}` : message;
  const result = await Share.share({ message: text, title }, { dialogTitle: title });
  return result.action === Share.dismissedAction ? 'dismissed' : 'shared';
}
