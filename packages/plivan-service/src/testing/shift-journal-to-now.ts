const TIME = /"\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.\d+)?Z"/g

/**
 * Moves the times in the journal of a new service to the present, so that another service can start
 * with a copy.
 */
export const shiftJournalToNow = (journal: string, madeAt: number) => {
  const byMs = Date.now() - madeAt
  return journal.replace(
    TIME,
    (time) => `"${new Date(Date.parse(time.slice(1, -1)) + byMs).toISOString()}"`,
  )
}
