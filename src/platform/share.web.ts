import { copyText } from './clipboard';
import type { ShareOutcome } from './share';

export async function shareText(text: string | Promise<string>): Promise<ShareOutcome> {
  try {
    if (navigator.share) {
      await navigator.share({ text: await text });
      return 'shared';
    }
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return 'dismissed';
  }
  if (await copyText(text)) return 'copied';
  throw new Error('The browser can neither share nor copy');
}
