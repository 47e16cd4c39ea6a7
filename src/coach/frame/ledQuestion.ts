import type { LedWorkout } from '@/engine/coachLead';
import { NBSP, typo } from '@/foundation/language/russian';

interface LedQuestion {
  title: string;
  text: string;
  main: string;
}

export function firstName(name: string): string {
  return name.trim().split(/\s/, 1)[0] ?? '';
}

function setsText({ done = 0, total }: LedWorkout): string {
  return total ? [done, 'из', total, 'подходов'].join(NBSP) : 'сделанные подходы';
}

/** The question when another workout is to start while an athlete's runs on this phone. */
export function ledQuestion(led: LedWorkout): LedQuestion & { end: string } {
  const first = firstName(led.name);
  return {
    title: `▶ Идёт тренировка: ${led.name}`,
    text: typo(
      `На телефоне одна тренировка за раз. Свою можно начать, когда тренировка ${first} завершена.`,
    ),
    main: typo(`Вернуться к тренировке ${first}`),
    end:
      led.done === 0
        ? `Отменить тренировку · ${first}`
        : typo(`Завершить (${setsText(led)}) и начать свою…`),
  };
}

/** The question before the athlete's workout is ended for the coach's own. */
export function endLedConfirmation(led: LedWorkout): LedQuestion {
  const first = firstName(led.name);
  if (led.done === 0) {
    return {
      title: `Отменить тренировку · ${first}?`,
      text: typo('Подходов пока нет. Если тренировка начата из плана, она вернётся в план.'),
      main: 'Отменить тренировку',
    };
  }
  const sets = setsText(led);
  const isAllDone = led.total && (led.done ?? 0) >= led.total;
  const rest = isAllDone ? '' : ', остальные останутся несделанными';
  return {
    title: `Завершить тренировку · ${first}?`,
    text: typo(`Запишется ${sets}${rest}. Потом начнёте свою.`),
    main: typo(`Завершить тренировку (${sets})`),
  };
}
