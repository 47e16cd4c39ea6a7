/** Looks of the rest notification that the native module can be told to try. */
export const TRIAL_MODES: readonly { mode: string; label: string; description: string }[] = [
  {
    mode: 'android16',
    label: 'Обычный путь',
    description:
      'Знак А, полоса с белым блином с хватами, без точек; пройденное цветом фазы, будущее серым (Android 16). Пробы 2–9 ниже — на прежней основе, без полосы',
  },
  {
    mode: 'samsung',
    label: 'Как таймер «Часов» Samsung',
    description: 'Поля Samsung, style=1, без Live Update. На One UI 8.5 не сработал (09.12)',
  },
  {
    mode: 'both',
    label: 'Live Update + поля Samsung',
    description: 'Запрос Live Update и поля Samsung со style=1. На One UI 8.5 не сработал (09.12)',
  },
  {
    mode: 'bothNoStyle',
    label: 'Live Update + поля Samsung без style',
    description:
      'Запрос Live Update и поля Samsung, style не задан. Как прежний обычный путь (09.12); экран блокировки не проверен',
  },
  {
    mode: 'brandIcon',
    label: '5. Знак вместо таймера',
    description:
      'Малый значок — знак А. Смотреть: чип и значок в строке состояния, шапка в шторке, круг слева в Now Bar, AOD',
  },
  {
    mode: 'brandLarge',
    label: '6. Знак + цветной значок',
    description:
      'Как 5 и крупный значок — иконка приложения. Смотреть: круг слева в Now Bar (знак или цветная иконка?), картинка справа в шторке',
  },
  {
    mode: 'nowbarLines',
    label: '7. Свои две строки',
    description:
      'Как 6; первая строка Now Bar — «Следующий: …» (поле Samsung primaryInfo), вторая — время окна. Смотреть: обе строки в Now Bar; чип теперь показывает время и не тикает',
  },
  {
    mode: 'samsungProgress',
    label: '8. Прогресс полями Samsung',
    description:
      'Как 6 и прогресс отдыха полями Samsung, бегунок — знак; обновляется каждые 5 с, пока приложение живо. Смотреть: кольцо или полоса в Now Bar и в шторке',
  },
  {
    mode: 'progressStyle',
    label: '9. Полоса Android 16',
    description:
      'Как 6 и полоса прогресса Android 16: отрезок до окна, отрезок окна, точка, бегунок-знак; обновляется каждые 5 с. Смотреть: полоса в шторке, кольцо или полоса в Now Bar, остался ли чип',
  },
];
