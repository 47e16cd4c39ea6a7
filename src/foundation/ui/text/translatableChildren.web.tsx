import { Children, type ReactNode } from 'react';

/**
 * A browser's translator puts its own words in the place of each text of the page, and only what is set as
 * a whole replaces those. So pieces of words become one text, and words beside other texts get an element
 * of their own.
 */
export function translatableChildren(children: ReactNode, plain: boolean): ReactNode {
  if (!Array.isArray(children)) return children;
  if (plain) {
    return children
      .flat(Infinity)
      .filter(piece => typeof piece !== 'boolean')
      .join('');
  }
  return Children.map(children, child =>
    typeof child === 'object' ? child : <span>{child}</span>,
  );
}
