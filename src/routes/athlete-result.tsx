export { AthleteResultScreen as default } from '@/coach/athlete/result/AthleteResultScreen';
