import {
  type BodySizesOp,
  type DayValues,
  girthOf,
  valuesSince,
  withMissing,
  withoutLate,
  withOps,
  withoutValues,
} from '@/body/sizes/sizeDays';
import type { Phone } from '@/engine/simulation/phoneWorldService';
import { refuse } from '@/engine/simulation/refuse';
import type { BodySizesDay, BodySizesPatch, WrittenNote } from '@/records/operationTypes';
import type { TemplateRecord, WrittenTemplate } from '@/records/templateTypes';
import { mergedSet } from '@/sets/own/mergedSet';
import { joinedText } from '@/training-data/workout/joinedText';

/** The user's own words of a note, in any order: others write theirs with another letter. */
export const ownWords = (note: string) => (note.match(/\bn\d+/g) ?? []).sort().join(' ');

/** With these two every own set begins: others come and go between them. */
export const FIRST_TWO = ['squat', 'press'];

/** The parts of an own set that can be changed apart from each other, by place. */
export function partsOf(account: string, id: string, { name, exercises = [] }: TemplateRecord) {
  const parts = new Map([[`set ${account}/${id}`, name]]);
  for (const { exercise_id, sets } of exercises)
    parts.set(`line ${account}/${id}/${exercise_id}`, String(sets?.[0]?.target_reps_min));
  const order = exercises.map(line => line.exercise_id).filter(one => FIRST_TWO.includes(one));
  if (order.length > 1) parts.set(`order ${account}/${id}`, order.join());
  return parts;
}

const valuesOf = (seen: Partial<BodySizesDay>): DayValues => ({
  weight_kg: null,
  girths: [],
  ...seen,
});

interface StoredSet {
  account: string;
  record: TemplateRecord;
  isDeleted?: boolean;
}

/** The diary server's rules for notes, sizes of the body and own sets, without a database. */
export class ThingsServer {
  /** By diary and exercise. */
  readonly notes = new Map<string, string>();
  readonly sets = new Map<string, StoredSet>();
  private readonly days = new Map<string, BodySizesDay[]>();
  /** Removed values, for undo. */
  private readonly aside = new Map<string, BodySizesDay>();

  readonly setsOf = (account: string) =>
    [...this.sets.values()].flatMap(({ account: owner, record, isDeleted }) =>
      owner === account && !isDeleted ? record : [],
    );

  private now = () => 0;
  private readonly moment = (age = 0) => new Date(this.now() - age).toISOString();

  change(diary: string, op: Pick<BodySizesOp, 'date' | 'kind'> & Record<string, unknown>) {
    const days = withOps(this.days.get(diary) ?? [], [{ id: '', at: 0, ...op } as BodySizesOp]);
    const now = this.moment();
    const timed = days.map(day => ({
      ...day,
      weight_updated_at: day.weight_kg === null ? null : (day.weight_updated_at ?? now),
      girths: day.girths.map(girth => ({ updated_at: now, ...girth })),
    }));
    this.days.set(diary, timed);
  }

  private readonly dayOf = (diary: string, date: string) =>
    this.days.get(diary)?.find(({ measured_on }) => measured_on === date) ?? null;

  /** The server as the app's stores see it; `account` tells who asks. */
  seenFrom({ list, write, now }: Phone, account: () => string) {
    this.now = now;
    const notes = {
      list: (diary: string) =>
        list(() => ({
          items: [...this.notes].flatMap(([place, note]) => {
            const [owner = '', exercise_id = ''] = place.split('/');
            return owner === diary && note ? { exercise_id, note } : [];
          }),
        })),
      put: (diary: string, exercise: string, { note, seen }: WrittenNote) =>
        write(diary, () => {
          const place = `${diary}/${exercise}`;
          const joined = seen ? joinedText(note, seen, this.notes.get(place) ?? '') : note;
          this.notes.set(place, joined);
          return { note: joined };
        }),
    };
    const sizes = {
      list: (diary: string) => list(() => ({ items: this.days.get(diary) ?? [] })),
      put: (
        diary: string,
        date: string,
        { seen, age_ms, ...patch }: BodySizesPatch & { seen?: DayValues; age_ms?: number },
      ) =>
        write(diary, () => {
          const day = this.dayOf(diary, date);
          const unseen =
            day && (age_ms === undefined ? day : valuesSince(day, this.moment(age_ms)));
          const meant = seen && unseen ? withoutLate(patch, unseen, seen) : patch;
          this.change(diary, { date, kind: 'put', patch: meant });
          return this.dayOf(diary, date) as BodySizesDay;
        }),
      remove: (diary: string, date: string, seen: Partial<BodySizesDay>) =>
        write(diary, () => {
          const place = `${diary}/${date}`;
          const day = this.dayOf(diary, date);
          if (!day) return;
          const taken = withoutValues(day, withoutValues(day, valuesOf(seen)));
          const before = this.aside.get(place);
          this.aside.set(place, before ? withMissing(taken, before) : taken);
          this.change(diary, { date, kind: 'delete', taken });
        }),
      restore: (diary: string, date: string, seen: Partial<BodySizesDay>) =>
        write(diary, () => {
          const place = `${diary}/${date}`;
          const aside = this.aside.get(place);
          if (!aside) return;
          const rest = withoutValues(aside, valuesOf(seen));
          this.aside.set(place, rest);
          this.change(diary, { date, kind: 'restore', day: withoutValues(aside, rest) });
        }),
    };
    const own = this.sets;
    const ownerOf = (id: string) => own.get(id)?.account;
    const sets = {
      put(diary: string, id: string, { name, exercises, seen = [] }: WrittenTemplate) {
        const sender = account();
        return write(diary, () => {
          const before = own.get(id);
          const isGone = before?.isDeleted && !seen.includes(null);
          if ((ownerOf(id) ?? sender) !== sender || isGone) refuse(404, 'Template not found');
          const known = seen.filter(one => one !== null);
          const sent = { name, exercises };
          const joined = before ? mergedSet(sent, known, before.record) : sent;
          const record: TemplateRecord = { id, is_own: true, ...joined };
          own.set(id, { account: sender, record });
          return record;
        });
      },
      remove(diary: string, id: string) {
        const sender = account();
        return write(diary, () => {
          const set = own.get(id);
          if (set?.account !== sender || set.isDeleted) refuse(404, 'Template not found');
          own.set(id, { ...set, isDeleted: true });
        });
      },
    };
    return { notes, sizes, sets };
  }

  /** The notes and sizes that it holds, by place. */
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
    return held;
  }

  /** The parts of the sets that it holds, by place. */
  setContents(): Map<string, string> {
    const held = new Map<string, string>();
    for (const [id, { account, record, isDeleted }] of this.sets) {
      if (isDeleted) continue;
      for (const [place, value] of partsOf(account, id, record)) held.set(place, value);
    }
    return held;
  }
}
