export { BodyAddScreen as default } from '@/body/entry/BodyAddScreen';
