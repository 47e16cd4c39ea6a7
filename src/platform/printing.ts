/** Only browsers print pages. */
export const isPrinting = (): boolean => false;
export const onPrinting = (_listener: () => void) => (): void => {};
