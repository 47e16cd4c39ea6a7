import type { SetType } from '@/records/workoutRecords';

export type SetAction = 'tick' | 'untick' | 'edit' | 'warmup' | 'working' | 'remove';

export interface SetMenuItem {
  action: SetAction;
  label: string;
  danger?: boolean;
  disabled?: boolean;
}

export interface SetMenuModel {
  title: string;
  sub: string;
  items: SetMenuItem[];
}

interface SetState {
  done: boolean;
  canLog: boolean;
  finished: boolean;
  setType?: SetType | null;
}

export function setMenuItems({
  done,
  canLog,
  finished,
  setType = 'working',
}: SetState): SetMenuItem[] {
  const items: SetMenuItem[] = [];
  if (!finished && done) {
    items.push({ action: 'edit', label: 'Изменить' }, { action: 'untick', label: 'Снять отметку' });
  } else if (!finished) {
    items.push({ action: 'tick', label: 'Отметить выполненным', disabled: !canLog });
  }
  if (setType === 'warmup') items.push({ action: 'working', label: 'Сделать рабочим' });
  if (setType === 'working') items.push({ action: 'warmup', label: 'Сделать разминочным' });
  items.push({ action: 'remove', label: 'Удалить подход', danger: true });
  return items;
}

/** The same actions for a screen reader. */
export function setMenuA11yActions(items: readonly SetMenuItem[]) {
  return items
    .filter(item => !item.disabled)
    .map(item => ({ name: item.action, label: item.label }));
}

interface SetTitle {
  /** The working number, or the round of a superset's member; null for a warm-up. */
  n: number | null;
  value?: string | null;
  /** А1, А2 … */
  label?: string | null;
}

export function setMenuTitle({ n, value, label }: SetTitle): string {
  const name = label ? `${label} · круг ${n}` : n === null ? 'Разминочный подход' : `Подход ${n}`;
  return value ? `${name} · ${value}` : name;
}

interface SetPlace {
  exercise: string;
  done: boolean;
  active: boolean;
}

export function setMenuSub({ exercise, done, active }: SetPlace): string {
  return `${exercise} · ${done ? 'выполнен' : active ? 'сейчас' : 'не выполнен'}`;
}
