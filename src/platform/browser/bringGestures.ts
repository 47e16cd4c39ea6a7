import * as library from 'react-native-gesture-handler';

import { bringGestures } from './gestures';

bringGestures(library);
