import type { ReactNode } from 'react';

/** What a text shows; `plain` holds only words. Browsers need more, because they may translate it. */
export const translatableChildren = (children: ReactNode, _plain: boolean): ReactNode => children;
