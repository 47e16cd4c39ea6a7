export { BodySegmentsScreen as default } from '@/body/segments/BodySegmentsScreen';
