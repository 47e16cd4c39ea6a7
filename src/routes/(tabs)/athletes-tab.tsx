export { AthletesTab as default } from '@/coach/list/AthletesTab';
