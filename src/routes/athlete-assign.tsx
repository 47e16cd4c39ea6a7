export { AssignScreen as default } from '@/coach/assign/planning/AssignScreen';
