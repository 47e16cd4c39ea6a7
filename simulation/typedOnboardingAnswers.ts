import { createDiaryStore } from '@/foundation/store/diaryStore';
import {
  type ReplacedAnswers,
  dropOutdatedAnswers,
  addReplacedAnswers,
} from '@/onboarding/waitingAnswers';
import type { Profile } from '@/records/accountRecords';
import type { OnboardingAnswers } from '@/training-data/goals/questionnaire';

import type { Deed } from './deeds';
import { ExpectedTexts } from './expectedTexts';
import type { Phone } from './phoneWorld';
import type { Player } from './player';

interface Waiting {
  answers: OnboardingAnswers;
  replaced: ReplacedAnswers;
}

const QUESTIONS = ['weekGoal', 'heightCm'] as const;

/** Answers of the questionnaire that wait for a signal, while other phones answer too. */
export class TypedOnboardingAnswers {
  private readonly stored = new Map<string, OnboardingAnswers>();
  /** The ids of the changes that the server has taken. */
  private readonly taken = new Set<string>();
  private readonly expected = new ExpectedTexts();
  /**
   * By place and account, the last answers: nobody else on this phone sees them before they were sent. One that was
   * not on the phone yet may be lost with the app, and the one before it stands: then either counts.
   */
  private readonly given = new Map<string, Map<string, string[][]>>();
  /** The requests of this start: what an app that has ended still sends is lost here. */
  private sending = { count: 0 };
  private said = 0;
  /** The diaries in which something was typed. */
  private readonly diaries: Set<Profile>;
  private store!: ReturnType<typeof this.storeOn>;
  private readonly stores = new WeakMap<Phone, typeof this.store>();

  constructor(diaries: Set<Profile>) {
    this.diaries = diaries;
  }

  start(phone: Phone) {
    this.sending = { count: 0 };
    this.store = this.stores.get(phone) ?? this.storeOn(phone);
    this.stores.set(phone, this.store);
  }

  private storeOn(phone: Phone) {
    const heldBy = (diary: string) => this.stored.get(diary) ?? {};
    const meant = (held: OnboardingAnswers, { answers, replaced }: Waiting) => ({
      ...held,
      ...dropOutdatedAnswers(answers, held, replaced),
    });
    return createDiaryStore<OnboardingAnswers, Waiting>(
      {
        key: 'simulated-answers.',
        empty: {},
        apply: meant,
        fetch: diary => phone.list(() => heldBy(diary)),
        send: async (diary, waiting, _slot, _seen, { change }) => {
          const { sending } = this;
          sending.count += 1;
          try {
            const held = await phone.list(() => heldBy(diary));
            const next = meant(held, waiting);
            const { id = '' } = change ?? {};
            const present = await phone.write(diary, () => {
              if (sending !== this.sending || this.taken.has(id)) return heldBy(diary);
              this.taken.add(id);
              this.stored.set(diary, next);
              return next;
            });
            return () => present;
          } finally {
            sending.count -= 1;
          }
        },
        refused: () => false,
        read: stored => stored as { known: OnboardingAnswers; pending: Record<string, Waiting> },
        write: ({ known, pending }) => ({ known, pending }),
      },
      phone,
    );
  }

  readonly deeds: Record<string, Deed> = {
    answer: ({ world }, which) => {
      const diary = world.diary.id;
      const state = this.store.store.get()[diary];
      // The questions are shown once it is known what the diary holds.
      if (!state?.known) return void this.store.load(diary);
      this.diaries.add(world.diary);
      const question = QUESTIONS[which % 2] ?? 'weekGoal';
      const value = (this.said += 1);
      const { known, pending } = state;
      const before = pending['']?.answers ?? {};
      const answers = { ...before, [question]: value };
      const replaced = addReplacedAnswers(pending['']?.replaced, answers, before, known);
      this.store.change(diary, '', { answers, replaced });
      const place = `${question} ${diary}`;
      // An answer from elsewhere that this phone hasn't heard of may stay.
      const theirs = this.stored.get(diary)?.[question];
      const isUnseen = theirs !== undefined && theirs !== known[question];
      const given = this.given.get(place) ?? new Map<string, string[][]>();
      const seen = String(known[question] ?? '');
      // What has arrived is replaced, and what others still have to send may come first.
      for (const [account, answers] of given)
        if (answers.flat().includes(seen)) given.delete(account);
      const own = given.get(world.account) ?? [];
      given.delete(world.account);
      const others = [...[...given.values()].flat(2), ...(isUnseen ? this.expected.at(place) : [])];
      this.given.set(place, given.set(world.account, [...own, [String(value)]]));
      this.expected.typed(place, String(value), ...others);
    },
    theyAnswer: (_, which, how) => {
      const diary = how % 2 ? 'own' : 'athlete';
      const question = QUESTIONS[which % 2] ?? 'weekGoal';
      const value = (this.said += 1);
      this.stored.set(diary, { ...this.stored.get(diary), [question]: value });
      this.expected.theirs(`${question} ${diary}`, String(value), this.sending.count > 0);
    },
  };

  saved = () => {
    this.expected.saved();
    for (const given of this.given.values())
      for (const answers of given.values()) answers.splice(0, answers.length - 1);
  };
  ended = () => {
    this.expected.ended();
    for (const given of this.given.values())
      for (const [account, answers] of given) given.set(account, [answers.flat()]);
  };

  async send({ world }: Player) {
    void this.store.refresh(world.diary.id);
    await world.pass(10_000);
    const { pending = {} } = this.store.store.get()[world.diary.id] ?? {};
    if (Object.keys(pending).length > 0) throw new Error('Answers still wait');
  }

  check() {
    const held = [...this.stored].flatMap(([diary, answers]) =>
      QUESTIONS.map((question): [string, string] => [
        `${question} ${diary}`,
        String(answers[question] ?? ''),
      ]),
    );
    this.expected.compare(new Map(held));
  }
}
