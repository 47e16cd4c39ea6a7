/*
 * Opens the plan editor with its mode fixed to `set`, taking nothing from the route itself.
 */
import { PlanEditScreen } from '@/plan/PlanEditScreen';

export default function SetEditRoute() {
  return <PlanEditScreen mode="set" />;
}
