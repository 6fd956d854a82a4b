import { hashKey } from '@tanstack/react-query'

/** Whether a record has the values that a change gives it, which means that the change was made. */
export function holds(record: object | undefined, change: object) {
  const values = new Map<string, unknown>(Object.entries(record ?? {}))
  return Object.entries(change).every(
    ([name, value]) => value === undefined || hashKey([values.get(name)]) === hashKey([value]),
  )
}
