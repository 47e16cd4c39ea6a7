import { FiguresPage } from '@/body/FiguresPage';
import { NotFoundScreen } from '@/foundation/NotFoundScreen';
import { DEV_SCREENS } from '@/platform/build';

export default DEV_SCREENS ? FiguresPage : NotFoundScreen;
