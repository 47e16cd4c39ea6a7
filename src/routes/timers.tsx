export { TimersScreen as default } from '@/more/settings/TimersScreen';
