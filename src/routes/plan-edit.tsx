export { PlanEditScreen as default } from '@/plan/PlanEditScreen';
