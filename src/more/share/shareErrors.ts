import { asApiError, messageOf, noAnswer } from '@/foundation/store/failures';

const TEXTS: Readonly<Record<number, string>> = {
  401: 'Войдите в аккаунт ещё раз.',
  403: 'Доступно только в своём дневнике.',
  404: 'Сначала синхронизируйте изменения.',
  409: 'Тренировка изменилась. Обновите предпросмотр.',
  422: 'Проверьте состав тренировки. По ссылке можно передать только упражнения из общего каталога.',
};

/** Texts for the user by the server's message, which must match exactly. */
const REFUSED_CONTENT = new Map<unknown, string>([
  ['No working sets', 'В тренировке нет выполненных рабочих подходов.'],
  [
    'Template limits exceeded',
    'Не удалось создать набор. В упражнении допускается до 12 подходов, в подходе — от 1 до 100 повторов.',
  ],
]);

/** `received`: the failure belongs to a link that somebody has sent. */
export function message(failure: unknown, received = false): string {
  const refusal = asApiError(failure);
  if (refusal?.status === 404 && received) return 'Ссылка отключена или срок её действия истёк.';
  // Of its content the server itself says what can't be sent.
  const content = REFUSED_CONTENT.get(refusal?.detail);
  if (refusal?.status === 422) return content ?? messageOf(failure, TEXTS[422]);
  if (noAnswer(failure)) return 'Не удалось связаться с сервером. Проверьте подключение.';
  return TEXTS[refusal?.status ?? 0] ?? messageOf(failure);
}
