/** Only browsers have tabs. */
export const holdEdited = (_id: string) => (): void => {};
export const openEditors = async (): Promise<ReadonlySet<string>> => new Set();
