import { useState } from 'react';

/**
 * What a sheet draws: its content, and once that is null the last one, while the sheet slides away.
 * `opening` counts up whenever the sheet opens or gets content with another id.
 */
export function useLastContent<T>(content: T | null, id: string | number | null = null) {
  const [shown, setShown] = useState({ content, id, opening: 0 });
  const fresh = content !== null && content !== shown.content;
  if (fresh || id !== shown.id) {
    const opened = id !== null && id !== shown.id;
    setShown({
      content: content ?? shown.content,
      id,
      opening: shown.opening + (opened ? 1 : 0),
    });
  }
  return shown;
}
