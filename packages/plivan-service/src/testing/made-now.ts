const TIME = /"\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.\d+)?Z"/g

/**
 * The journal of a service that has just made its first records, as if it made them now. Another service
 * begins with it in no time.
 */
export const madeNow = (journal: string, madeAt: number) => {
  const byMs = Date.now() - madeAt
  return journal.replace(
    TIME,
    (time) => `"${new Date(Date.parse(time.slice(1, -1)) + byMs).toISOString()}"`,
  )
}
