import { useRouter } from 'expo-router';

import { Notice } from '@/foundation/ui/Notice';

/** Where a link leads that has no screen. */
export function NotFoundScreen() {
  const router = useRouter();
  return (
    <Notice
      title="Такой страницы нет"
      text="Возможно, ссылка устарела или в ней опечатка."
      action="На главную"
      onAction={() => router.replace('/')}
    />
  );
}
