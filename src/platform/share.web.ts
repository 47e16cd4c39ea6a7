import { copyText } from './clipboard';
import type { SharedText, ShareOutcome } from './share';

export async function shareText({ message, url, title }: SharedText): Promise<ShareOutcome> {
  try {
    if (navigator.share) {
      await navigator.share({ text: message, url, title });
      return 'shared';
    }
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return 'dismissed';
  }
  if (await copyText(url ? `${message}\n${url}` : message)) return 'copied';
  throw new Error('The browser can neither share nor copy');
}
