import { NotFoundScreen } from '@/foundation/NotFoundScreen';
import { KitPage } from '@/foundation/KitPage';
import { DEV_SCREENS } from '@/platform/build';

export default DEV_SCREENS ? KitPage : NotFoundScreen;
