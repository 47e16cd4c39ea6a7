export { SetPreviewScreen as default } from '@/sets/preview/SetPreviewScreen';
