import { assignmentChoices } from '@/coach/assign/issuing/assignmentChoices';
import {
  assignmentPayload,
  EMPTY_ROW,
  loadDraft,
  templateDraft,
  parseRow,
  withTypedLoads,
} from '@/coach/assign/issuing/issuedLoads';
import type { TemplateRecord, TemplateSetLine } from '@/records/templateTypes';

const template = (over: Partial<TemplateRecord>, sets: TemplateSetLine[] = [{}]) => ({
  id: 'T',
  name: 'Верх',
  exercises: [{ exercise_id: 'press', superset_group: 1, note: 'ровно', sets }],
  ...over,
});

test.each([
  [{ kg: '52,5', reps: '8–12' }, [52.5, 8, 12, null, null]],
  [{ kg: '52.5', reps: '8-12' }, [52.5, 8, 12, null, null]],
  [{ kg: '0', reps: '8' }, [0, 8, 8, null, null]],
  [{ kg: '1000,0', seconds: '36000', metres: '0,5' }, [1000, null, null, 36_000, 0.5]],
  [EMPTY_ROW, [null, null, null, null, null]],
])('the typed %o is a target', (row, target) => {
  expect(Object.values(parseRow(row) ?? {})).toEqual(target);
});

test.each([
  ['kg', ['1000,5', ',5', '5,', '1e2', '-5', ' 5', '5 ']],
  ['reps', ['12–8', '0', '101', '8–', '–8', '8 – 12', '-8', '8,5']],
  ['seconds', ['0', '36001', '1,5']],
  ['metres', ['0', '1000001', '-1']],
])('%s refuses %j', (field, texts) => {
  expect(texts.filter(text => parseRow({ [field]: text }))).toEqual([]);
});

test('loads are typed as the template has them, and go back as they were', () => {
  const sets = [
    { target_weight_kg: 52.5, target_reps_min: 8, target_reps_max: 12 },
    { target_reps_max: 10 },
    { target_reps_min: 8, target_reps_max: 8, target_duration_s: 60, target_distance_m: 0.5 },
  ];
  const drafts = loadDraft(template({}, sets));
  expect(drafts[0]?.map(row => Object.values(row).join('|'))).toEqual([
    '52,5|8–12||',
    '|10||',
    '|8|60|0,5',
  ]);
  const payload = assignmentPayload(template({}, sets), drafts, '  ');
  expect(payload).toMatchObject({
    source_template_id: 'T',
    note: null,
    exercises: [
      { exercise_id: 'press', superset_group: 1, note: 'ровно', sets: [sets[0], {}, {}] },
    ],
  });
  // A changed one still belongs to the template from which it came.
  const issued = template({ source_template_id: 'S' }, sets);
  expect(assignmentPayload(issued, drafts, ' легко ')).toMatchObject({
    source_template_id: 'S',
    note: 'легко',
  });
});

test('what was typed is put onto the template as another phone has left it', () => {
  const issued = (note: string, ...loads: [exercise: string, kg: number][]) =>
    template({
      note,
      exercises: loads.map(([exercise_id, kg]) => ({
        exercise_id,
        sets: [{ target_weight_kg: kg }],
      })),
    });
  const begun = templateDraft(issued('легко', ['press', 50], ['row', 40], ['squat', 80]));
  const typed = {
    ...begun,
    note: 'ровно',
    drafts: begun.drafts.map((rows, at) => (at === 1 ? rows : [{ ...EMPTY_ROW, kg: '60' }])),
  };
  const present = issued('без боли', ['press', 55], ['row', 45], ['lunge', 20]);
  const kgOf = (loaded: typeof begun) => loaded.drafts.map(rows => rows[0]?.kg);
  const joined = withTypedLoads(present, begun, typed);
  expect([joined.note, ...kgOf(joined)]).toEqual(['ровно', '60', '45', '20']);
  expect(withTypedLoads(present, begun, begun).note).toBe('без боли');
});

test('an exercise has one to twelve rows, and each must be right', () => {
  const of = (...rows: { kg: string }[]) =>
    assignmentPayload(template({}), [rows.map(row => ({ ...EMPTY_ROW, ...row }))], '');
  const row = { kg: '5' };
  expect(of(...Array<typeof row>(12).fill(row))?.exercises[0]?.sets).toHaveLength(12);
  expect([of(), of(...Array<typeof row>(13).fill(row)), of(row, { kg: 'x' })]).toEqual([
    null,
    null,
    null,
  ]);
  expect(assignmentPayload(template({ exercises: [] }), [], '')).toBeNull();
});

test('a coach chooses from own and built-in templates, and sees only what he issued himself', () => {
  const program = { id: 'P', name: 'P', position: 1 };
  const by = (coach: string) => ({ is_assigned: true, assigned_by_user_id: coach });
  const list = [
    template({ id: 'system', is_system: true }),
    template({ id: 'own', is_own: true }),
    template({ id: 'mine', source_template_id: 'own', ...by('coach') }),
    template({ id: 'program', is_system: true, program }),
    template({ id: 'other', source_template_id: 'x', ...by('other') }),
    template({ id: 'given', is_own: true, is_assigned: true }),
    template({ id: 'sourceless', ...by('coach') }),
  ];
  const { own, system, issued } = assignmentChoices(list, 'coach');
  expect([own, system, issued].map(group => group.map(({ id }) => id))).toEqual([
    ['own'],
    ['system'],
    ['mine'],
  ]);
});
