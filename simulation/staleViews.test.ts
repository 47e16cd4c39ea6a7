import { type DeedName, type DeviceName, parseStory, SharedWorkout } from './sharedWorkout';

/** What somebody has seen, what others have made of it since, and what he then does. */
const VIEWS: Record<string, { seen: string; since: string[]; acts: string[] }> = {
  'a plan': {
    seen: '',
    since: [
      'tablet edit',
      'tablet move',
      'tablet delete',
      'tablet start, tick',
      'tablet start, tick, cancel',
      'tablet start, tick, wait, tick, finish',
      'colleague start, tick, tablet take, tick, wait, finish',
      'tablet start, tick, colleague take, tick',
    ],
    acts: [
      'start, tick',
      'start, tick, wait, finish',
      'start, cancel',
      'edit',
      'move',
      'delete',
      'comment',
      'undoCopy',
    ],
  },
  'a workout that he records': {
    seen: 'start, tick',
    since: [
      'tablet take',
      'tablet take, tick',
      'tablet take, cancel',
      'tablet take, tick, wait, finish',
      'colleague take, tick',
      'colleague take, tick, cancel',
      'colleague take, tick, wait, finish',
    ],
    acts: ['tick', 'wait, tick, finish', 'finish', 'cancel', 'comment'],
  },
  'a finished workout': {
    seen: 'start, tick, wait, finish',
    since: [
      'tablet edit',
      'tablet move',
      'tablet delete',
      'tablet resume, tick',
      'colleague edit',
      'colleague delete',
    ],
    acts: ['resume, tick', 'edit', 'move', 'delete', 'comment'],
  },
};

const STORIES = Object.entries(VIEWS).flatMap(([view, { seen, since, acts }]) =>
  (['phone', 'coach'] as const).flatMap(who =>
    since.map((others, turn) => ({ view, who, seen, others, acts, turn })),
  ),
);

const WAYS = ['at once', 'with a new list', 'sent late'] as const;

/** What passes before others change it, and after that: all pairs come in turn. */
const PAUSES: readonly (DeedName | null)[] = [null, 'hours', 'day', 'days', 'weeks'];
const pausesOf = (turn: number) => [
  PAUSES[turn % PAUSES.length],
  PAUSES[Math.floor(turn / PAUSES.length) % PAUSES.length],
];

async function play(
  who: DeviceName,
  seen: string,
  others: string,
  act: string,
  how: (typeof WAYS)[number],
  [before, after]: ReturnType<typeof pausesOf>,
) {
  const hands = new SharedWorkout();
  const device = hands.devices[who];
  await hands.begin();
  for (const [by, deed] of seen ? parseStory(seen, who) : []) await hands.does(by, deed);
  await hands.lookAll();
  const doIt = async () => {
    for (const [by, deed] of parseStory(act, who)) await hands.does(by, deed);
  };
  if (how === 'sent late') {
    device.setOnline(false);
    await doIt();
  }
  if (before) await hands.does(who, before);
  for (const [by, deed] of parseStory(others, who)) {
    await hands.look(by);
    await hands.does(by, deed);
  }
  if (after) await hands.does(who, after);
  if (how === 'with a new list') await hands.readList(who);
  if (how === 'sent late') device.setOnline(true);
  else await doIt();
  await hands.meet();
  await hands.end();
}

test.each(STORIES)(
  'the $who sees $view; since then: $others',
  async ({ who, seen, others, acts, turn }) => {
    const faults: string[] = [];
    for (const act of acts) {
      for (const how of WAYS) {
        for (const pauses of [pausesOf(0), pausesOf((turn += 7))]) {
          await play(who, seen, others, act, how, pauses).catch((fault: Error) => {
            faults.push(`${act} (${how}, ${pauses.join(', ')}): ${fault.message}`);
          });
        }
      }
    }
    expect(faults).toEqual([]);
  },
);
