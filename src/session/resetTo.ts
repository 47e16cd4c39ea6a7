import type { Href, ImperativeRouter } from 'expo-router';

/** Opens the target with nothing under it, so that no way leads back to the screens before. */
export function resetTo(router: ImperativeRouter, target: Href): void {
  if (router.canDismiss()) router.dismissAll();
  router.replace(target);
}
