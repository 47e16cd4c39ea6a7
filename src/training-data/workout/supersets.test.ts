import * as fc from 'fast-check';

import { NBSP } from '@/foundation/language/russian';
import type { LocalWorkout } from '@/records/workoutTypes';
import {
  canMoveToSuperset,
  joinCandidates,
  joinSuperset,
  leaveSuperset,
  moveInSuperset,
  moveToSuperset,
  moveUnit,
  moveUnitTo,
  pullOutOfSuperset,
  serverOnlyGroups,
  splitSuperset,
  swapInSuperset,
  undoRegroup,
} from '@/training-data/workout/regroup';
import {
  completesRound,
  doneRounds,
  firstOpenSlot,
  focusExerciseId,
  nextSlot,
  payloadRounds,
  restAfterTick,
  roundAdditions,
  roundNumbers,
  rounds,
} from '@/training-data/workout/rounds';
import {
  memberLabel,
  normalizeSupersets,
  supersetLetter,
  supersetOf,
  supersets,
  supersetTitle,
  withFreshGroups,
  workoutUnits,
} from '@/training-data/workout/supersets';
import { sampleEntry, sampleSet, sampleWorkout } from '@/training-data/workout/workoutSamples';

const order = (workout: LocalWorkout) => workout.exercises.map(entry => entry.id).join('');
const groups = (workout: LocalWorkout) =>
  supersets(workout).map(group => group.members.map(entry => entry.id).join(''));

/** Two supersets with a single exercise between them, whose number is a leftover. */
const session = sampleWorkout([
  sampleEntry('a', 'xoo', { superset_group: 2, superset_rest_s: 60 }),
  sampleEntry('b', 'oo', { superset_group: 2 }),
  sampleEntry('c', 'o', { superset_group: 7 }),
  sampleEntry('d', 'o', { superset_group: 3 }),
  sampleEntry('e', 'o', { superset_group: 3 }),
  sampleEntry('f', 'o', { superset_group: 3 }),
]);

describe('grouping', () => {
  test('a number held by one entry makes no superset and takes no letter', () => {
    expect(supersets(session).map(group => group.letter)).toEqual(['А', 'Б']);
    expect(workoutUnits(session).map(unit => unit.kind)).toEqual([
      'superset',
      'single',
      'superset',
    ]);
    const second = supersetOf(session, 'e');
    expect(second && memberLabel(second, 'e')).toBe('Б2');
    expect(normalizeSupersets(session).exercises[2]?.superset_group).toBeNull();
    expect([0, 27, 28, 29, 55, 56].map(supersetLetter)).toEqual([
      'А',
      'Я',
      'АА',
      'ББ',
      'ЯЯ',
      'ААА',
    ]);
  });

  test.each([
    [1, 'круг'],
    [2, 'круга'],
    [5, 'кругов'],
    [11, 'кругов'],
    [12, 'кругов'],
    [21, 'круг'],
    [22, 'круга'],
  ])('the title counts %i rounds', (count, word) => {
    const title = `Суперсет${NBSP}А · ${count}${NBSP}${word}`;
    expect(supersetTitle('А', count)).toBe(title);
    expect(supersetTitle('А', count, { lo: 90, hi: 180 })).toBe(
      `${title} · отдых 1:30 после круга`,
    );
  });

  test('numbers for incoming entries start above those in use', () => {
    const incoming = [1, 1, 3, null].map((group, index) =>
      sampleEntry(`n${index}`, 'o', { superset_group: group }),
    );
    const workout = sampleWorkout([sampleEntry('a', 'o', { superset_group: 2 })]);
    expect(withFreshGroups(workout, incoming).map(entry => entry.superset_group)).toEqual([
      3,
      3,
      4,
      null,
    ]);
  });

  test("a server's entry rejoins its superset while that has room", () => {
    const local = [1, 1, 5].map((group, index) =>
      sampleEntry(`l${index}`, 'o', { superset_group: group }),
    );
    const server = ['l0', 's1', 's2', 's3', 's4'].map((id, index) =>
      sampleEntry(id, 'o', { superset_group: index < 3 ? 4 : 5 }),
    );
    const added = serverOnlyGroups(local, server, server.slice(1));
    expect(added.map(entry => entry.superset_group)).toEqual([1, 6, 7, 7]);
  });
});

describe('rounds', () => {
  test.each([
    [
      [null, null, null],
      [1, 2, 3],
    ],
    [
      [1, 3, null],
      [1, 3, 4],
    ],
    [
      [2, 2],
      [2, 3],
    ],
    [
      [5, 1, null],
      [5, 6, 7],
    ],
  ])('stored rounds %j count as %j', (stored, counted) => {
    const sets = stored.map((round, index) => sampleSet(`${index}`, { round }));
    expect(roundNumbers({ sets })).toEqual(counted);
  });

  test('the members take turns, and a rest follows the round', () => {
    const members = supersetOf(session, 'a')?.members ?? [];
    expect(rounds(members).map(slots => slots.map(slot => slot.set.id))).toEqual([
      ['a1', 'b1'],
      ['a2', 'b2'],
      ['a3'],
    ]);
    expect(nextSlot(members)?.set.id).toBe('b1');
    expect(firstOpenSlot(session)?.set.id).toBe('b1');
    expect(focusExerciseId(session, 'a')).toBe('b');
    expect(doneRounds(members)).toBe(0);
    expect(completesRound(members, 'a', 'a3')).toBe(true);
    expect(roundAdditions(members)).toEqual({
      adds: [
        { exerciseId: 'a', count: 1 },
        { exerciseId: 'b', count: 1 },
      ],
      first: 'a',
      round: 4,
    });
    expect([...payloadRounds(session)].slice(0, 6)).toEqual([
      ['a1', 1],
      ['a2', 2],
      ['a3', 3],
      ['b1', 1],
      ['b2', 2],
      ['c1', null],
    ]);
  });

  test.each([
    ['a', 'a2', false, 'none'],
    ['b', 'b1', false, 'start'],
    ['b', 'b1', true, 'start'],
    ['c', 'c1', false, 'start'],
    ['c', 'c1', true, 'keep'],
  ])('a tick of %s %s (timed: %s) gives "%s"', (entryId, setId, timed, answer) => {
    expect(restAfterTick(session, entryId, setId, timed)).toBe(answer);
  });
});

describe('regrouping', () => {
  test('joining takes over the rounds and the rest, at the place asked for', () => {
    const joined = joinSuperset(session, 'b', 'c', 0);
    expect(order(joined)).toBe('cabdef');
    expect(joined.exercises[0]).toMatchObject({ superset_group: 2, superset_rest_s: 60 });
    const pair = joinSuperset(splitSuperset(session, 2), 'a', 'c');
    expect(order(pair)).toBe('acbdef');
    expect(pair.exercises[0]?.superset_group).toBe(4);
  });

  test('moving to another superset dissolves the one left with a single member', () => {
    const roomy = leaveSuperset(session, 'f');
    const moved = moveToSuperset(roomy, 'a', 'd', 1);
    expect(groups(moved)).toEqual(['dae']);
    expect(moved.exercises.find(entry => entry.id === 'b')?.superset_group).toBeNull();
    expect(order(pullOutOfSuperset(session, 'd', 0))).toBe('dabcef');
    expect(order(pullOutOfSuperset(session, 'd', 99))).toBe('abcefd');
  });

  test('what is refused or changes nothing returns the very same workout', () => {
    expect(joinCandidates(session, 'd')).toEqual([]);
    const same = [
      joinSuperset(session, 'd', 'c'),
      joinSuperset(session, 'c', 'a'),
      joinSuperset(session, 'gone', 'c'),
      moveToSuperset(session, 'a', 'd'),
      moveToSuperset(session, 'c', 'a'),
      pullOutOfSuperset(session, 'c', 0),
      moveUnit(session, 'a', -1),
      moveUnit(session, 'd', 1),
      moveUnitTo(session, 'e', 2),
      moveInSuperset(session, 'b', 1),
      swapInSuperset(session, 7),
      swapInSuperset(session, 2, 0, 2),
    ];
    for (const workout of same) expect(workout).toBe(session);
  });

  const ids = ['a', 'b', 'c', 'd', 'e', 'f'];
  const anyEntry = fc.constantFrom(...ids);
  const anyPlace = fc.integer({ min: -1, max: 6 });
  const anyGroup = fc.constantFrom(null, null, 1, 2, 3);
  const anyWorkout = fc
    .array(fc.tuple(anyGroup, fc.constantFrom('o', 'xo', 'xoo')), { minLength: 6, maxLength: 6 })
    .map(entries =>
      normalizeSupersets(
        sampleWorkout(
          entries.map(([group, sets], index) =>
            sampleEntry(ids[index] ?? '', sets, { superset_group: group }),
          ),
        ),
      ),
    );
  type Change = (workout: LocalWorkout) => LocalWorkout;
  const anyChange: fc.Arbitrary<Change> = fc
    .tuple(fc.nat(8), anyEntry, anyEntry, anyPlace)
    .map(([kind, a, b, n]) => {
      const changes: Change[] = [
        workout => joinSuperset(workout, a, b, n),
        workout => moveToSuperset(workout, a, b, n),
        workout => pullOutOfSuperset(workout, a, n),
        workout => leaveSuperset(workout, a),
        workout => splitSuperset(workout, n),
        workout => moveUnit(workout, a, n),
        workout => moveUnitTo(workout, a, n),
        workout => moveInSuperset(workout, a, n),
        workout => swapInSuperset(workout, n),
      ];
      return changes[kind] ?? (workout => workout);
    });
  const contents = (workout: LocalWorkout) =>
    new Map(
      workout.exercises.map(entry => [entry.id, entry.sets.map(set => [set.id, set.completed_at])]),
    );

  test('no row of changes loses an entry or a set, and all can be undone', async () => {
    await fc.assert(
      fc.property(anyWorkout, fc.array(anyChange, { maxLength: 6 }), (start, changes) => {
        const end = changes.reduce((workout, change) => change(workout), start);
        expect(contents(end)).toEqual(contents(start));
        expect(end.exercises.map(entry => entry.position)).toEqual([0, 1, 2, 3, 4, 5]);
        expect(normalizeSupersets(end)).toBe(end);

        const undone = undoRegroup(end, start, ids);
        expect(order(undone)).toBe(order(start));
        expect(groups(undone)).toEqual(groups(start));
        expect([...payloadRounds(undone)]).toEqual([...payloadRounds(start)]);
      }),
    );
  });

  test('a move is offered exactly when it changes something', async () => {
    await fc.assert(
      fc.property(anyWorkout, anyEntry, anyEntry, (workout, a, b) => {
        expect(moveToSuperset(workout, a, b) !== workout).toBe(canMoveToSuperset(workout, a, b));
      }),
    );
  });
});
