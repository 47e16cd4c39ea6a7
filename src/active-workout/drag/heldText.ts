/*
 * Words the current drag state as one Russian sentence: joining another row comes first, then
 * leaving a superset, then a plain move, and last a move within the superset.
 */
import {
  draggedItem,
  type DragScene,
  type DragState,
  isInside,
} from '@/active-workout/drag/dragLayout';
import { ordinalPlace } from '@/active-workout/drag/dropGeometry';

/** What a screen reader says of the card in the hand. */
export function heldText(state: DragState, scene: DragScene): string {
  const { drag, items } = scene;
  const { join, pulled, slot } = state;
  const held = `${draggedItem(scene)?.name} в руке, `;
  // While joining, the place counts inside the target, not among the rows.
  const place = `встанет ${ordinalPlace(join ? join.place : slot)}`;
  if (join) {
    const target = items.find(item => item.key === join.key)?.name;
    const leaves = drag.group === null ? '' : 'выйдет из суперсета и ';
    return `${held}${leaves}объединится в суперсет с «${target}», ${place}`;
  }
  if (pulled) return `${held}выйдет из суперсета, ${place}`;
  if (!isInside(state, scene)) return held + place;
  const letter = items.find(item => item.key === drag.group)?.letter;
  // Slot 0 in superset "А" reads "А1".
  return `${held}${place} в суперсете, ${letter}${slot + 1}`;
}
