import { SummaryPage } from '@/active-workout/SummaryPage';
import { NotFoundScreen } from '@/foundation/NotFoundScreen';
import { DEV_SCREENS } from '@/platform/build';

export default DEV_SCREENS ? SummaryPage : NotFoundScreen;
