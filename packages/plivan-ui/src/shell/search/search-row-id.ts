/** The id of a result row, by which the search field refers to the highlighted row. */
export const searchRowId = (listId: string, index: number) => `${listId}-${index}`
