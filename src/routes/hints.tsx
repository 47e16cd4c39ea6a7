export { HintsScreen as default } from '@/more/settings/hints/HintsScreen';
