export { ShareScreen as default } from '@/more/share/ShareScreen';
