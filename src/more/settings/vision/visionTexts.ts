import { typo } from '@/foundation/language/russian';
import type { UnitSystem } from '@/foundation/language/units';

/** The phone's font size beside the usual one. */
export function textSizeLabel(scale: number): string {
  if (scale > 0.97 && scale < 1.03) return 'Обычный';
  return `${scale < 1 ? 'Мельче' : 'Крупнее'}, ${Math.round(scale * 100)}%`;
}

export function onOff(on: boolean, neuter = false): string {
  if (neuter) return on ? 'Включено' : 'Выключено';
  return on ? 'Включён' : 'Выключен';
}

/** How a set sounds, and whether the phone would say it now. */
export function spokenSetExample(units: UnitSystem, screenReader: boolean): string {
  const weight = units === 'imperial' ? '175 lb' : '80 кг';
  const state = screenReader ? 'включён' : 'выключен';
  return typo(
    `Подход читается одной строкой: «Подход 3: ${weight} × 10, выполнен». TalkBack сейчас ${state}.`,
  );
}
