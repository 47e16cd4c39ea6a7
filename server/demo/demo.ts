import { createHash, webcrypto } from 'node:crypto';

import { dayKey } from '@/foundation/language/days';
import { takeRandomBytesFrom } from '@/foundation/store/newId';

import { addSetupToken, addUser } from '../account/accounts';
import { addAthlete, addMember, addOwnDiary } from '../account/diaries';
import { addInvite } from '../account/invites';
import { keepPreferences, preferencesOf, withWeekGoal } from '../account/preferences';
import { hashPassword } from '../account/secrets';
import type { Database } from '../base/database';
import { markAsDemo } from './demoFile';
import { addDone, addRunning } from './demoWorkouts';
import { fillIlya } from './ilya';
import { daysAgo, pastOf } from './past';

export interface DemoAccess {
  password: string;
  accounts: { email: string; what: string }[];
  invites: { code: string; what: string }[];
  setup: { email: string; token: string };
  /** The token of a live share link. */
  share: string;
}

const DEMO_PASSWORD = 'demo1234';
const DENIS_CODE = 'DENS2222';
const COACH_CODE = 'TRNR2222';
const SETUP_TOKEN = 'demo-setup-token-for-new-demo-local';

/** The same ids at every start, so that addresses of the demo keep working. */
function withFixedIds<T>(work: () => T): T {
  let count = 0;
  takeRandomBytesFrom(bytes => {
    count += 1;
    bytes.set(createHash('sha256').update(`demo ${count}`).digest().subarray(0, bytes.length));
    return bytes;
  });
  try {
    return work();
  } finally {
    takeRandomBytesFrom(bytes => webcrypto.getRandomValues(bytes));
  }
}

function finishQuestionnaire(db: Database, profileId: string, gender: string, goal: string) {
  db.run('UPDATE profiles SET gender = ? WHERE id = ?', gender, profileId);
  const answers = {
    ...preferencesOf(db, profileId),
    experience: 'intermediate',
    main_goal: goal,
    equipment: ['full_gym'],
    onboarding_completed: true,
  };
  keepPreferences(db, profileId, withWeekGoal(answers, 2, dayKey(db.now())));
}

function fill(db: Database, password: string): string {
  const past = pastOf(db);
  const person = (email: string, name: string) => {
    past.travelTo(daysAgo(db, 80));
    const userId = addUser(past, email, name, password);
    return { userId, profileId: addOwnDiary(past, userId, name) };
  };
  const ilya = person('ilya@demo.local', 'Илья Соколов');
  const marina = person('marina@demo.local', 'Марина Орлова');
  const katya = person('katya@demo.local', 'Катя Белова');
  person('new@demo.local', 'Новый аккаунт');

  past.travelTo(daysAgo(db, 63));
  addMember(past, ilya.profileId, marina.userId, 'coach', 'editor');
  addMember(past, katya.profileId, marina.userId, 'coach', 'editor');
  const denis = addAthlete(past, marina.userId, 'Денис');
  const oleg = addAthlete(past, marina.userId, 'Олег');
  past.run(
    `UPDATE members SET role = 'viewer', archived_at = ? WHERE profile_id = ?`,
    daysAgo(db, 21).toISOString(),
    oleg,
  );

  finishQuestionnaire(past, marina.profileId, 'female', 'strength');
  finishQuestionnaire(past, katya.profileId, 'female', 'muscle');
  const train = (
    { userId, profileId }: { userId: string; profileId: string },
    slugs: string[],
    days: number[],
  ) => {
    days.forEach((ago, index) => {
      const start = daysAgo(db, ago, 10, 0);
      past.travelTo(new Date(start.getTime() + 65 * 60_000));
      addDone(past, { userId, profileId }, slugs[index % slugs.length] ?? '', start, index);
    });
  };
  train(marina, ['strength-5x5', 'strength-deadlift-press'], [24, 17, 10, 3]);
  train(katya, ['mass-lower', 'mass-upper'], [22, 19, 15, 12, 8]);
  train({ userId: marina.userId, profileId: oleg }, ['mass-machines-first'], [58, 54, 51]);
  past.run(
    'INSERT INTO viewed SELECT id, ? FROM workouts WHERE profile_id = ?',
    marina.userId,
    katya.profileId,
  );
  const share = fillIlya(past, db, ilya, marina.userId);

  past.travelTo(db.now());
  addRunning(past, katya, 'mass-lower', new Date(db.now().getTime() - 20 * 60_000));
  addInvite(past, denis, 'self', 30, DENIS_CODE);
  addInvite(past, ilya.profileId, 'coach', 30, COACH_CODE);
  addSetupToken(past, 'new@demo.local', SETUP_TOKEN);
  return share;
}

/** People and their diaries from fixed rules, relative to today. */
export async function fillWithDemo(db: Database): Promise<DemoAccess> {
  // First of all: a start that is broken off must not leave a file that the next one takes for a real diary.
  markAsDemo(db);
  const password = await hashPassword(DEMO_PASSWORD);
  const share = db.together(() => withFixedIds(() => fill(db, password)));
  return {
    password: DEMO_PASSWORD,
    accounts: [
      { email: 'ilya@demo.local', what: 'Илья: ten weeks of training, plans, body data, a coach' },
      { email: 'marina@demo.local', what: 'Марина: a coach with four athletes' },
      { email: 'katya@demo.local', what: 'Катя: trains right now' },
      { email: 'new@demo.local', what: 'nothing yet: the app opens the questionnaire' },
    ],
    invites: [
      { code: DENIS_CODE, what: 'Денис takes over the diary that Марина made for him' },
      { code: COACH_CODE, what: 'another coach for Илья' },
    ],
    setup: { email: 'new@demo.local', token: SETUP_TOKEN },
    share,
  };
}
