export { IndexRoute as default } from '@/session/IndexRoute';
