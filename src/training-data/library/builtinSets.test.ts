import { usesWeight } from '@/foundation/language/exerciseWords';
import { BUILTIN_NEEDS } from '@/training-data/goals/firstWeek';
import { equipmentPresets } from '@/training-data/goals/questionnaire';
import {
  BUILTIN_SETS,
  FULLBODY_10,
  goalOrder,
  sectionOf,
} from '@/training-data/library/builtinSets';
import { fitsUser, requiredEquipment } from '@/training-data/library/equipmentFit';
import {
  catalogBySlug,
  resolveTemplate,
  templateGroups,
  templateMinutes,
} from '@/training-data/library/templateResolution';

import { builtInExercises } from '../../../server/training/catalogue';

const catalog = catalogBySlug(builtInExercises);
const READY = BUILTIN_SETS.filter(template => !template.program);

/** What the library promises: level, number of exercises, minutes. */
const PROMISED = {
  'strength-5x5': ['mid', 3, 70],
  'strength-deadlift-press': ['pro', 4, 60],
  'mass-push': ['mid', 5, 40],
  'mass-pull': ['mid', 5, 45],
  'mass-legs': ['mid', 5, 50],
  'mass-upper': ['mid', 6, 55],
  'mass-lower': ['mid', 5, 45],
  'mass-machines-first': ['new', 5, 45],
  'mass-dumbbell-full': ['new', 5, 45],
  'tone-circuit': ['new', 5, 25],
  'tone-arms-shoulders': ['new', 5, 25],
  'tone-legs-glutes': ['new', 5, 25],
  'home-bodyweight': ['new', 5, 25],
  'home-bar': ['mid', 5, 35],
  'cardio-core': ['new', 4, 40],
  'cardio-intervals-home': ['mid', 4, 35],
};

test('the catalogue has no exercise twice, and every template only exercises of it', () => {
  expect(catalog.size).toBe(builtInExercises.length);
  for (const { id, exercises } of BUILTIN_SETS) {
    const slugs = exercises.map(item => item.slug);
    expect([id, slugs.filter(slug => !catalog.has(slug))]).toEqual([id, []]);
    expect(new Set(slugs).size).toBe(slugs.length);
  }
});

test('the ready templates take the minutes and the equipment that they promise', () => {
  const real = READY.map(template => {
    const entries = resolveTemplate(template, catalog);
    return [template.id, [template.level, entries.length, templateMinutes(entries)]];
  });
  expect(Object.fromEntries(real)).toEqual(PROMISED);
  const needs = READY.map(template => [
    template.id,
    requiredEquipment(resolveTemplate(template, catalog)),
  ]);
  expect(Object.fromEntries(needs)).toEqual(BUILTIN_NEEDS);
});

test('the program has its blocks, weights where there is something to load, and fits a gym', () => {
  const blocks = FULLBODY_10.map(({ exercises }) => {
    const letters = exercises.map(item => item.group ?? '-').join('');
    return letters.replace(/(.)\1*/g, run => run.charAt(0) + run.length);
  });
  expect(blocks).toEqual([
    '-1A2B2C2D2E2',
    '-1A2B2C2D2E2',
    '-1A2B2C2D2E2',
    '-1A3B3C3-1',
    '-1A3B2C3D3',
    '-1A2B2C2D2E2',
    '-1A3B3C3D2',
    '-1A2B2C2D3E2',
    '-1A2B2C3D3-1',
    '-1A2B2C2D2E3',
  ]);
  const gym = equipmentPresets[0]?.items ?? [];
  for (const workout of FULLBODY_10) {
    const entries = resolveTemplate(workout, catalog);
    expect(fitsUser(entries, workout.level, { experience: 'mid', equipment: [...gym] })).toBe(true);
    for (const { item, exercise } of entries.slice(1)) {
      expect([item.slug, Boolean(item.weight_kg)]).toEqual([item.slug, usesWeight(exercise?.kind)]);
      expect(item.intensity).not.toBeNull();
    }
    expect(templateGroups(workout.exercises).size).toBe(
      new Set(workout.exercises.flatMap(item => item.group ?? [])).size,
    );
  }
});

test('the library puts the main goal first and lists a program under its own name', () => {
  expect(goalOrder('fat_loss')).toEqual(['tone', 'cardio', 'strength', 'mass', 'home']);
  expect(goalOrder(null)).toEqual(['strength', 'mass', 'tone', 'home', 'cardio']);
  const sections = ['fullbody10-3', 'home-bar'].map(id => {
    const template = BUILTIN_SETS.find(one => one.id === id);
    return template && sectionOf(template);
  });
  expect(sections).toEqual([
    { key: 'program:fullbody10', label: 'Fullbody 10 дней' },
    { key: 'home', label: 'Дома без железа' },
  ]);
});
