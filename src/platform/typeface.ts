/** Whether text can be drawn: the typeface's files are loaded or can't be had. */
export function useTypeface(_files: Record<string, number>): boolean {
  return true;
}
