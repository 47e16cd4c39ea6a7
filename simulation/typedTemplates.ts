import type { AccountUser, Profile } from '@/records/accountRecords';
import type { TemplateExerciseLine, TemplateRecord } from '@/records/templateTypes';
import { templatesStorageKey, withOwnChanges } from '@/sets/own/ownTemplates';
import { createOwnTemplateStore } from '@/sets/own/ownTemplateStore';

import type { Deed } from './deeds';
import { ExpectedTexts } from './expectedTexts';
import { DIARIES_OF } from './people';
import { EXERCISES, type Phone } from './phoneWorld';
import { pickByNumber, type Player } from './player';
import { TEMPLATE_FIRST_EXERCISES, templatePartsOf, type ThingsServer } from './thingsServer';

/** Two exercises have none any more as soon as one of them is removed. */
const isOrder = (place: string) => place.startsWith('order');
const ORDERS = [TEMPLATE_FIRST_EXERCISES.join(), TEMPLATE_FIRST_EXERCISES.toReversed().join()];

/** Own templates, which others change too: their names, exercises and order. */
export class TypedTemplates {
  private readonly expected = new ExpectedTexts();
  /** Places where something typed may still be on its way. */
  private readonly open = new Set<string>();
  /** Places in templates that others have emptied. */
  private readonly takenByThem = new Set<string>();
  /** By place in a template that was removed here, what stood there: it comes back with the template. */
  private readonly gone = new Map<string, readonly string[]>();
  private said = 0;
  private player!: Player;
  private app!: ReturnType<typeof createOwnTemplateStore>;
  private readonly apps = new WeakMap<Phone, typeof this.app>();

  constructor(
    private readonly server: ThingsServer,
    /** The diaries in which something was typed. */
    private readonly diaries: Set<Profile>,
  ) {}

  start(phone: Phone) {
    const { sets } = this.server.seenFrom(phone, () => this.player.world.account);
    this.app = this.apps.get(phone) ?? createOwnTemplateStore(sets, phone);
    this.apps.set(phone, this.app);
  }

  meet(player: Player) {
    this.player = player;
    player.world.templates = account => this.server.setsOf(account);
  }

  /** Where the own templates of whoever has signed in are kept. */
  private get place(): string {
    const { diary, account } = this.player.world;
    const user = { id: account } as AccountUser;
    return templatesStorageKey({ user, profiles: DIARIES_OF[account] ?? [] }, diary);
  }

  private shownSets(): TemplateRecord[] {
    const own = this.app.store.get()[this.place];
    // Nobody is as fast as the phone, which reads its own changes as soon as they are to be shown.
    if (!own) void this.app.load(this.place);
    return own ? (withOwnChanges(this.player.store.templates, own.shown) ?? []) : [];
  }

  private newName(): string {
    this.said += 1;
    return `s${this.said}`;
  }

  private newSet(): TemplateRecord {
    const exercises = TEMPLATE_FIRST_EXERCISES.map(id => this.line(id));
    return { id: `set ${(this.said += 1)}`, is_own: true, name: this.newName(), exercises };
  }

  private line(exercise_id: string): TemplateExerciseLine {
    const reps = (this.said += 1);
    return { exercise_id, sets: [{ target_reps_min: reps, target_reps_max: reps }] };
  }

  /** The set with another name, or with other repetitions of one exercise. */
  private changed(set: TemplateRecord, how: number): TemplateRecord {
    if (how % 2 === 0) return { ...set, name: this.newName() };
    const changed = how % 4 === 1 ? 0 : 1;
    const exercises = set.exercises?.map((line, at) =>
      at === changed ? this.line(line.exercise_id) : line,
    );
    return { ...set, exercises };
  }

  /** The set in another order, with one more exercise, or with one less. */
  private rearranged(set: TemplateRecord, which: number, how: number): TemplateRecord {
    const lines = set.exercises ?? [];
    if (how % 3 === 0) return { ...set, exercises: lines.toReversed() };
    const missing = EXERCISES.filter(({ id }) => !lines.some(line => line.exercise_id === id));
    const more = how % 3 === 1 && pickByNumber(missing, which);
    if (more) return { ...set, exercises: lines.toSpliced(which % 3, 0, this.line(more.id)) };
    if (lines.length < 2) return set;
    return { ...set, exercises: lines.toSpliced(which % lines.length, 1) };
  }

  /** Saves a template that the user has made of `base`, or anew. */
  private saveSet({ world }: Player, record: TemplateRecord, base?: TemplateRecord) {
    this.diaries.add(world.diary);
    const { account } = world;
    const { id } = record;
    this.noteSent(id);
    const before = base && templatePartsOf(account, id, base);
    const parts = templatePartsOf(account, id, record);
    const removed = [...(before?.keys() ?? [])].filter(place => !parts.has(place));
    this.app.save(this.place, record, base ?? null);
    const isGone = this.server.sets.get(id)?.isDeleted;
    // A deleted set that a list from before still shows comes back whole, and what others have
    // removed stays when nothing else would be left.
    const mayComeBack = this.expected.at(`set ${account}/${id}`).includes('') || removed.length > 0;
    for (const [place, value] of parts) {
      const now = this.expected.at(place);
      if (before?.get(place) === value) {
        // An exercise that comes back may take the place in which it was shown.
        if ((mayComeBack || isOrder(place)) && now.includes(''))
          this.expected.typed(place, value, ...now, ...(this.gone.get(place) ?? []));
        if (removed.length === 0) continue;
      } else this.expected.typed(place, value, ...(isGone || isOrder(place) ? [''] : []));
      this.open.add(place);
    }
    for (const place of removed) {
      // What others have made of an exercise meanwhile stays, on either side of the other.
      const theirs = this.expected.at(place).filter(value => value !== before?.get(place));
      this.expected.typed(place, '', ...(isOrder(place) ? ORDERS : theirs));
      this.open.add(place);
    }
  }

  /** A set on the server that somebody else may change now. */
  private theySave(which: number, change: (set: TemplateRecord) => TemplateRecord | null) {
    const there = [...this.server.sets].filter(([, one]) => !one.isDeleted);
    const [id, set] = pickByNumber(there, which) ?? [];
    if (!id || !set) return;
    this.noteSent(id);
    const record = change(set.record);
    this.server.writeSet(id, set.account, record);
    const before = templatePartsOf(set.account, id, set.record);
    const after = record ? templatePartsOf(set.account, id, record) : new Map<string, string>();
    // Its deletion here may still be on its way, and takes only what was seen.
    const isRemoved = this.expected.at(`set ${set.account}/${id}`).includes('');
    // With a template goes what was typed here for it and is still on its way.
    const waiting = record ? [] : this.expected.under(`${set.account}/${id}`);
    const order = record ? [`order ${set.account}/${id}`] : [];
    for (const place of new Set([...before.keys(), ...after.keys(), ...waiting, ...order])) {
      const value = after.get(place) ?? '';
      if (value === before.get(place)) {
        if (isRemoved) this.expected.theirs(place, value, true);
        continue;
      }
      // What somebody adds goes or comes back with the template.
      const isWithSet =
        (!record || !before.has(place)) && this.open.has(`set ${set.account}/${id}`);
      const isOpen = this.open.has(place) || isWithSet || (isOrder(place) && value === '');
      if (isWithSet) this.open.add(place);
      if (value === '') this.takenByThem.add(place);
      // An exercise that was removed may come back from here, to either side of the other.
      const mayReturn = isOrder(place) && this.expected.at(place).includes('');
      this.expected.theirs(place, value, isOpen);
      for (const either of mayReturn ? ORDERS : []) this.expected.theirs(place, either, true);
      if (isOrder(place)) this.expected.theirs(place, '', true);
    }
  }

  /** Once its change has been taken and a full phone could note that, nothing of the template is on its way. */
  private noteSent(id: string) {
    const state = this.app.store.get()[this.place];
    if (!state || state.pending[id] || this.player.world.wasFull) return;
    for (const slot of this.expected.under(`${this.player.world.account}/${id}`))
      this.open.delete(slot);
  }

  /** The user visits the library. */
  look() {
    const { templates, templatesAskedAt, refreshTemplates } = this.player.store;
    void this.app.load(this.place);
    if (templates) this.app.settle(this.place, templates, templatesAskedAt);
    void refreshTemplates(this.player.world.diary.id);
  }

  /** Removes a template, and gives what undoes that. */
  remove({ world }: Player, which: number): (() => void) | undefined {
    const set = pickByNumber(this.shownSets(), which);
    if (!set) return undefined;
    const { place } = this;
    const slots = this.expected.under(`${world.account}/${set.id}`);
    const parts = templatePartsOf(world.account, set.id, set);
    this.diaries.add(world.diary);
    this.app.remove(place, set);
    // What others have changed since this phone has asked stays, and with it the template as far as it was sent.
    const isAsShown = slots.every(slot =>
      this.expected.at(slot).every(value => value === (parts.get(slot) ?? '')),
    );
    for (const slot of slots) {
      const now = this.expected.at(slot);
      this.gone.set(slot, now.includes('') ? [...now, parts.get(slot) ?? ''] : now);
      this.expected.typed(slot, '', ...(isAsShown ? [] : [...now, ...this.expected.ever(slot)]));
      this.open.add(slot);
    }
    return () => {
      this.app.restore(place, set.id);
      for (const slot of slots) {
        const since = this.expected.at(slot).filter(value => value !== '');
        const taken = this.takenByThem.has(slot) ? [''] : [];
        this.expected.typed(slot, ...(this.gone.get(slot) ?? []), ...since, ...taken);
      }
    };
  }

  readonly deeds: Record<string, Deed> = {
    saveSet: (player, which, how) => {
      const base = how > 1 ? pickByNumber(this.shownSets(), which) : undefined;
      this.saveSet(player, base ? this.changed(base, how) : this.newSet(), base);
    },
    rearrangeSet: (player, which, how) => {
      const base = pickByNumber(this.shownSets(), which);
      if (base) this.saveSet(player, this.rearranged(base, which, how), base);
    },
    theyChangeSet: (_, which, how) =>
      this.theySave(which, set => (how === 7 ? null : this.changed(set, how))),
    theyRearrangeSet: (_, which, how) =>
      this.theySave(which, set => this.rearranged(set, which, how)),
  };

  saved = () => this.expected.saved();
  ended = () => this.expected.ended();

  /** Call when everything should have been sent. */
  compareShown() {
    const slots = Object.keys(this.app.store.get()[this.place]?.pending ?? {});
    if (slots.length > 0) throw new Error(`Still waiting: ${slots.join()}`);
    const told = (set: TemplateRecord) => [...templatePartsOf('', set.id, set)].join();
    const shown = this.shownSets().map(told).sort().join();
    const stored = this.server.setsOf(this.player.world.account).map(told).sort().join();
    if (shown !== stored) throw new Error(`The phone shows the sets ${shown}, not ${stored}`);
  }

  check() {
    for (const { isDeleted, record } of this.server.sets.values()) {
      const isEmpty = !isDeleted && record.exercises?.length === 0;
      if (isEmpty) throw new Error(`${record.name} has no exercises and can't be saved any more`);
    }
    this.expected.compare(this.server.setContents());
  }
}
