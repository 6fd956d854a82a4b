import type { z } from 'zod'
import { PlivanApiError } from '../errors/api-error.ts'

const UNREADABLE = 'The server gave an answer that cannot be read. Try again in a minute.'

/**
 * Checks an answer against its schema. Leaves unreadable entries out of lists, so that one bad
 * record does not empty a page. Any other fault fails the call.
 */
export function readAnswer<Schema extends z.ZodType>(
  schema: Schema,
  answer: unknown,
  route: string,
): z.output<Schema> {
  const read = schema.safeParse(answer)
  if (read.success) return read.data

  const rest = withoutEntries(
    answer,
    read.error.issues.map((issue) => issue.path),
  )
  const retried = schema.safeParse(rest)
  if (retried.success) {
    console.warn('[plivan] unreadable records were left out', { route, issues: read.error.issues })
    return retried.data
  }
  console.error('[plivan] an answer could not be read', { route, issues: read.error.issues })
  throw new PlivanApiError('INTERNAL', 200, UNREADABLE)
}

type Path = readonly PropertyKey[]

/** Removes the outermost list entry on each path. */
function withoutEntries(value: unknown, paths: Path[]): unknown {
  if (paths.length === 0) return value
  if (Array.isArray(value)) {
    const bad = new Set(paths.map(([index]) => index))
    return value.filter((_, index) => !bad.has(index))
  }
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value).map(([key, member]) => [
      key,
      withoutEntries(
        member,
        paths.filter((path) => path[0] === key).map((path) => path.slice(1)),
      ),
    ]),
  )
}
