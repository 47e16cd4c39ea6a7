export { VisionScreen as default } from '@/more/settings/vision/VisionScreen';
