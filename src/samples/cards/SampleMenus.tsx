/*
 * Opens the exercise menu and the superset menu over a sample workout without changing it. The
 * entry id or the superset passed in decides what a sheet gets: join candidates and replacement
 * options are worked out from the workout during render. Closing goes back to the caller through
 * onClose, and the other callbacks do nothing, apart from the weight step.
 */
import { useState } from 'react';

import { swapOptions } from '@/active-workout/running/actions/swapOptions';
import type { LocalWorkout, SupersetGroup } from '@/records/workoutTypes';
import { sampleCatalog } from '@/samples/cards/sampleWorkouts';
import { joinCandidates } from '@/training-data/workout/regroup';
import { ExerciseMenuSheet } from '@/workout-ui/sheets/ExerciseMenuSheet';
import { SupersetMenuSheet } from '@/workout-ui/sheets/SupersetMenuSheet';

/**
 * Not computed from the workout, so the menus show the same place whichever entry or superset is
 * open.
 */
const PLACE = { index: 1, count: 3, up: 'перед «Жим лёжа»', down: 'после «Планка»' };
const DRAG_HINT = 'Или удерживайте шапку карточки и перетащите';
const nothing = () => undefined;

/**
 * Returns undefined, without calling swapOptions, when no entry has this id. The lastDone passed
 * on answers null for every exercise, so the options get no history from here.
 */
function swapFor(workout: LocalWorkout, entryId: string) {
  const entry = workout.exercises.find(({ id }) => id === entryId);
  const catalog = [...sampleCatalog.values()];
  const lastDone = () => null;
  return (
    entry &&
    swapOptions(entry, { workout, catalog, catalogById: sampleCatalog, equipment: null, lastDone })
  );
}

interface ExerciseMenuProps {
  workout: LocalWorkout;
  /** Null closes the menu. */
  entryId: string | null;
  onClose: () => void;
}

/** Offers everything that it can; only the weight step is kept. */
export function SampleExerciseMenu({ workout, entryId, onClose }: ExerciseMenuProps) {
  // Belongs to the component and not to an entry, so a step saved for one exercise is still shown
  // for the next while this stays mounted.
  const [stepKg, setStepKg] = useState<number | null>(null);
  return (
    <ExerciseMenuSheet
      exercise={workout.exercises.find(({ id }) => id === entryId) ?? null}
      workout={workout}
      catalog={sampleCatalog}
      nextLetterIndex={0}
      candidates={entryId ? joinCandidates(workout, entryId) : []}
      place={PLACE}
      swap={entryId ? swapFor(workout, entryId) : null}
      weightStep={{ kg: stepKg, onSave: setStepKg }}
      dragHint={DRAG_HINT}
      onJoin={nothing}
      onMove={nothing}
      onReplace={nothing}
      onSearch={nothing}
      onRemove={nothing}
      onClose={onClose}
    />
  );
}

interface SupersetMenuProps {
  workout: LocalWorkout;
  /** Null closes the menu. */
  superset: SupersetGroup | null;
  onClose: () => void;
}

/**
 * Passes swapFor as a function, since a superset has several members, while the exercise menu
 * passes a ready result for its one entry. Join candidates are looked up by the first member
 * alone.
 */
export function SampleSupersetMenu({ workout, superset, onClose }: SupersetMenuProps) {
  return (
    <SupersetMenuSheet
      superset={superset}
      catalog={sampleCatalog}
      roundText="круг 2 из 3"
      candidates={joinCandidates(workout, superset?.members[0]?.id ?? '')}
      place={PLACE}
      swapFor={entryId => swapFor(workout, entryId) ?? null}
      dragHint={DRAG_HINT}
      onMove={nothing}
      onReplace={nothing}
      onSearch={nothing}
      onSwap={nothing}
      onAddThird={nothing}
      onSplit={nothing}
      onRemove={nothing}
      onClose={onClose}
    />
  );
}
