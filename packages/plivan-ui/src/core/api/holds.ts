import { hashKey } from '@tanstack/react-query'

/**
 * Checks whether a record already has all values of a change, that is, whether the change was made.
 */
export function holds(record: object | undefined, change: object) {
  const values = new Map<string, unknown>(Object.entries(record ?? {}))
  return Object.entries(change).every(
    ([name, value]) => value === undefined || hashKey([values.get(name)]) === hashKey([value]),
  )
}
