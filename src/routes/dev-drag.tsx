import { DragPage } from '@/active-workout/DragPage';
import { NotFoundScreen } from '@/foundation/NotFoundScreen';
import { DEV_SCREENS } from '@/platform/build';

export default DEV_SCREENS ? DragPage : NotFoundScreen;
