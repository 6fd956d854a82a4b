/** In epoch milliseconds, and 0 for a time that is missing or cannot be read. */
export const timeOf = (iso: string | null | undefined) => Date.parse(iso ?? '') || 0
