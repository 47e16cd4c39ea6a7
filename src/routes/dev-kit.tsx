/*
 * Chooses between the control samples and the not-found screen once, at module load.
 */
import { DEV_SCREENS } from '@/platform/build';
import { KitPage } from '@/samples/KitPage';
import { NotFoundScreen } from '@/shell/NotFoundScreen';

export default DEV_SCREENS ? KitPage : NotFoundScreen;
