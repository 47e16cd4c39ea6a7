import { shareSystemPath } from '@/more/share/shareLinks';

/** Every link that opens the app, or reaches it while it runs, passes through here. */
export function redirectSystemPath({ path }: { path: string; initial?: boolean }): string {
  return shareSystemPath(path);
}
