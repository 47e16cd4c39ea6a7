import { useMemo, useState } from 'react';

/**
 * Where the sheets of a screen with panes open; its wide layout measures the place. The sheets
 * themselves stand beside the layouts: what is typed in them outlives the folding of the window.
 */
export function useSheetColumn(wide: boolean) {
  const [left, setLeft] = useState<number | null>(null);
  const column = useMemo(() => (wide && left !== null ? { left } : null), [wide, left]);
  return { column, setLeft };
}
