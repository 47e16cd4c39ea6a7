/*
 * Chooses between the figure samples and the not-found screen once, at module load.
 */
import { DEV_SCREENS } from '@/platform/build';
import { FiguresPage } from '@/samples/FiguresPage';
import { NotFoundScreen } from '@/shell/NotFoundScreen';

export default DEV_SCREENS ? FiguresPage : NotFoundScreen;
