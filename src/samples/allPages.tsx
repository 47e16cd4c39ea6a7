export { ApkUpdatePage } from '@/samples/ApkUpdatePage';
export { KitPage } from '@/samples/KitPage';
