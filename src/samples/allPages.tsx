export { ApkUpdatePage } from '@/samples/ApkUpdatePage';
export { CardsPage } from '@/samples/CardsPage';
export { DragPage } from '@/samples/DragPage';
export { FiguresPage } from '@/samples/FiguresPage';
export { KitPage } from '@/samples/KitPage';
export { SummaryPage } from '@/samples/SummaryPage';
