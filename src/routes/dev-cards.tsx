/*
 * Chooses between the card samples and the not-found screen once, at module load.
 */
import { DEV_SCREENS } from '@/platform/build';
import { CardsPage } from '@/samples/CardsPage';
import { NotFoundScreen } from '@/shell/NotFoundScreen';

export default DEV_SCREENS ? CardsPage : NotFoundScreen;
