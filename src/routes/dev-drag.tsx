import { DEV_SCREENS } from '@/platform/build';
import { DragPage } from '@/samples/DragPage';
import { NotFoundScreen } from '@/shell/NotFoundScreen';

export default DEV_SCREENS ? DragPage : NotFoundScreen;
