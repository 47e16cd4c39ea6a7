import { Share } from 'react-native';

import type { ShareOutcome } from './share';

export async function shareText(text: string | Promise<string>): Promise<ShareOutcome> {
  const result = await Share.share({ message: await text });
  return result.action === Share.dismissedAction ? 'dismissed' : 'shared';
}
