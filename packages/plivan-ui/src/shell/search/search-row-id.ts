/** The id of a row in the list, with which the field points at the highlighted one. */
export const searchRowId = (listId: string, index: number) => `${listId}-${index}`
