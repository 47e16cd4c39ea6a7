export { AthletesRedirect as default } from '@/coach/list/AthletesRedirect';
