/** Names a row of the list, for the field that points at the highlighted one. */
export const searchRowId = (listId: string, index: number) => `${listId}-${index}`
