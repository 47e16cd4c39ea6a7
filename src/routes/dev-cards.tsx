import { NotFoundScreen } from '@/foundation/NotFoundScreen';
import { DEV_SCREENS } from '@/platform/build';
import { CardsPage } from '@/workout-ui/CardsPage';

export default DEV_SCREENS ? CardsPage : NotFoundScreen;
