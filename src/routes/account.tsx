export { AccountScreen as default } from '@/more/account/AccountScreen';
