/** Converts an ISO time to epoch milliseconds. Returns 0 if it is missing or invalid. */
export const timeOf = (iso: string | null | undefined) => Date.parse(iso ?? '') || 0
