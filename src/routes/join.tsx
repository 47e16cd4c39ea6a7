export { JoinScreen as default } from '@/session/JoinScreen';
