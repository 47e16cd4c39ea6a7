/*
 * Falls back to the not-found screen when `samplePages` or its `DragPage` is nullish.
 */
import { samplePages } from '@/samples/samplePages';
import { NotFoundScreen } from '@/shell/NotFoundScreen';

export default samplePages?.DragPage ?? NotFoundScreen;
