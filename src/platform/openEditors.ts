/** Only browsers have tabs. */
export const holdEdited = (_id: string) => (): void => {};
export const editedElsewhere = async (): Promise<ReadonlySet<string>> => new Set();
