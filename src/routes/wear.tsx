export { WatchSettings as default } from '@/more/settings/watch/WatchSettings';
