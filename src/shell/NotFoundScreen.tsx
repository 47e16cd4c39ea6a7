import { usePathname, useRouter } from 'expo-router';

import { Notice } from '@/foundation/ui/Notice';

/** Screens to which others lead already and that are still to come. */
const COMING = new Set(['/share']);

/** Where a link leads that has no screen. */
export function NotFoundScreen() {
  const router = useRouter();
  if (COMING.has(usePathname())) {
    return (
      <Notice
        title="Этот экран ещё строится"
        text="Он появится в одном из следующих обновлений."
        action="Назад"
        onAction={() => (router.canGoBack() ? router.back() : router.replace('/'))}
      />
    );
  }
  return (
    <Notice
      title="Такой страницы нет"
      text="Возможно, ссылка устарела или в ней опечатка."
      action="На главную"
      onAction={() => router.replace('/')}
    />
  );
}
