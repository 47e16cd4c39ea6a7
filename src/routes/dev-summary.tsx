/*
 * Chooses between the summary samples and the not-found screen once, at module load.
 */
import { DEV_SCREENS } from '@/platform/build';
import { SummaryPage } from '@/samples/SummaryPage';
import { NotFoundScreen } from '@/shell/NotFoundScreen';

export default DEV_SCREENS ? SummaryPage : NotFoundScreen;
