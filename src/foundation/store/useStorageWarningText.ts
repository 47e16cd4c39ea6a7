import { typo } from '@/foundation/language/russian';
import { storageTrouble } from '@/foundation/store/retryingDiskStore';
import { useStore } from '@/foundation/store/useStore';

const WARNINGS = {
  full: typo(
    'На телефоне кончилось место. Освободите его, не закрывая приложение, иначе последние записи могут пропасть',
  ),
  silent: typo(
    'Память устройства не отвечает, и последние записи на нём не сохранены. Не закрывайте приложение, пока они не отправятся',
  ),
};

/**
 * What the user has to know while the phone doesn't take what he enters; empty when it does. It
 * stands wherever something is otherwise said to be saved on the phone.
 */
export function useStorageWarningText(): string {
  const trouble = useStore(storageTrouble, ({ now }) => now);
  return trouble ? WARNINGS[trouble] : '';
}
