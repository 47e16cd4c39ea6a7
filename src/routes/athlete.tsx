export { AthleteScreen as default } from '@/coach/athlete/AthleteScreen';
