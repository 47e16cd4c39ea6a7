import { type BodySizesOp, girthOf, withOps } from '@/body/sizes/sizeDays';
import { refuse } from '@/engine/simulation/modelServer';
import type { Phone } from '@/engine/simulation/phoneWorldService';
import type { BodySizesDay, BodySizesPatch } from '@/records/operationTypes';
import type { TemplatePayload, TemplateRecord } from '@/records/templateTypes';

/** The user's own words of a note: others write theirs with another letter. */
export const ownWords = (note: string) => (note.match(/\bn\d+/g) ?? []).join(' ');

/** The diary server's rules for notes, sizes of the body and own sets, without a database. */
export class ThingsServer {
  /** By diary and exercise. */
  readonly notes = new Map<string, string>();
  readonly sets = new Map<string, { account: string; record: TemplateRecord }>();
  private readonly days = new Map<string, BodySizesDay[]>();
  /** Removed days, for undo. */
  private readonly aside = new Map<string, BodySizesDay>();

  readonly setsOf = (account: string) =>
    [...this.sets.values()].flatMap(set => (set.account === account ? set.record : []));

  change(diary: string, op: Pick<BodySizesOp, 'date' | 'kind'> & Record<string, unknown>) {
    const days = this.days.get(diary) ?? [];
    this.days.set(diary, withOps(days, [{ id: '', at: 0, ...op } as BodySizesOp]));
  }

  private readonly dayOf = (diary: string, date: string) =>
    this.days.get(diary)?.find(({ measured_on }) => measured_on === date) ?? null;

  /** The server as the app's stores see it; `account` tells who asks. */
  seenFrom({ list, write }: Phone, account: () => string) {
    const notes = {
      list: (diary: string) =>
        list(() => ({
          items: [...this.notes].flatMap(([place, note]) => {
            const [owner = '', exercise_id = ''] = place.split('/');
            return owner === diary && note ? { exercise_id, note } : [];
          }),
        })),
      put: (diary: string, exercise: string, note: string) =>
        write(diary, () => {
          this.notes.set(`${diary}/${exercise}`, note);
          return { note };
        }),
    };
    const sizes = {
      list: (diary: string) => list(() => ({ items: this.days.get(diary) ?? [] })),
      put: (diary: string, date: string, patch: BodySizesPatch) =>
        write(diary, () => {
          this.change(diary, { date, kind: 'put', patch });
          return this.dayOf(diary, date) as BodySizesDay;
        }),
      remove: (diary: string, date: string) =>
        write(diary, () => {
          const day = this.dayOf(diary, date);
          if (day) this.aside.set(`${diary}/${date}`, day);
          this.change(diary, { date, kind: 'delete' });
        }),
      restore: (diary: string, date: string) =>
        write(diary, () => {
          const day = this.aside.get(`${diary}/${date}`);
          this.aside.delete(`${diary}/${date}`);
          if (day) this.change(diary, { date, kind: 'restore', day });
        }),
    };
    const own = this.sets;
    const ownerOf = (id: string) => own.get(id)?.account;
    const sets = {
      put(diary: string, id: string, { name }: TemplatePayload) {
        const sender = account();
        return write(diary, () => {
          if ((ownerOf(id) ?? sender) !== sender) refuse(404, 'Template not found');
          const record = { id, name, is_own: true, exercises: [] };
          own.set(id, { account: sender, record });
          return record;
        });
      },
      remove(diary: string, id: string) {
        const sender = account();
        return write(diary, () => {
          if (ownerOf(id) !== sender) refuse(404, 'Template not found');
          own.delete(id);
        });
      },
    };
    return { notes, sizes, sets };
  }

  /** Everything that it holds, by place. */
  contents(): Map<string, string> {
    const held = new Map<string, string>();
    for (const [place, note] of this.notes) held.set(`note ${place}`, ownWords(note));
    for (const [diary, days] of this.days) {
      for (const day of days) {
        const waist = girthOf(day, { point: 'waist', side: 'none' })?.cm;
        held.set(`kg ${diary}/${day.measured_on}`, String(day.weight_kg ?? ''));
        held.set(`cm ${diary}/${day.measured_on}`, String(waist ?? ''));
      }
    }
    for (const [id, { account, record }] of this.sets)
      held.set(`set ${account}/${id}`, record.name);
    return held;
  }
}
