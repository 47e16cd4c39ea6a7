import { useRouter } from 'expo-router';

import { DumbbellIcon } from '@/foundation/NavIcons';
import { Notice } from '@/foundation/ui/Notice';
import { useTheme } from '@/foundation/useTheme';

/** Where a link leads that has no screen. */
export function NotFoundScreen() {
  const { colors } = useTheme();
  const router = useRouter();
  return (
    <Notice
      icon={<DumbbellIcon color={colors.text} />}
      title="Такой страницы нет"
      text="Возможно, ссылка устарела или в ней опечатка."
      action="На главную"
      onAction={() => router.replace('/')}
    />
  );
}
