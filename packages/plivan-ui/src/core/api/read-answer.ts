import { readLeniently } from '@plivan/contract/read-leniently.ts'
import { findRoute } from '@plivan/contract/routes.ts'
import type { z } from 'zod'
import { PlivanApiError } from '../errors/api-error.ts'

const UNREADABLE = 'The server gave an answer that cannot be read.'
const TRY_AGAIN = `${UNREADABLE} Try again in a minute.`
const LOOK_FIRST = `${UNREADABLE} It may have worked, so look before you try again.`

/**
 * Checks an answer against its schema. Drops values that it cannot read, perhaps from another
 * version of the server, and throws if the schema requires them.
 */
export function readAnswer<Schema extends z.ZodType>(
  schema: Schema,
  answer: unknown,
  route: string,
): z.output<Schema> {
  // A string means that a web page or a notice arrived instead of JSON.
  const read = typeof answer === 'string' ? null : readLeniently(schema, answer)
  if (read) {
    const { lost } = read
    if (lost.length > 0) console.warn('[plivan] unreadable values were left out', { route, lost })
    return read.data
  }
  console.error('[plivan] an answer could not be read', {
    route,
    issues: schema.safeParse(answer).error?.issues,
  })
  throw new PlivanApiError('INTERNAL', 200, isWrite(route) ? LOOK_FIRST : TRY_AGAIN)
}

function isWrite(route: string) {
  const [method = '', template = ''] = route.split(' ')
  return findRoute(method, template)?.write === true
}
