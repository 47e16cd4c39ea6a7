export { CopyScreen as default } from '@/coach/assign/copying/CopyScreen';
