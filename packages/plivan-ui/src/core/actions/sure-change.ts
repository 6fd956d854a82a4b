import { isUnanswered } from './action-result.ts'

/**
 * The outcome of a request that changes something. When the answer gets lost, what the server holds
 * now tells whether the change was made: `found` looks for it and gives undefined when it was not.
 * So nobody is told of a failure that was none, and no second try makes a thing twice.
 */
export async function sureChange<Done, Held>(
  request: Promise<Done>,
  read: () => Promise<Held>,
  found: (held: Held) => Done | undefined,
) {
  try {
    return await request
  } catch (error) {
    const done = isUnanswered(error) ? await read().then(found, () => undefined) : undefined
    if (done === undefined) throw error
    return done
  }
}
