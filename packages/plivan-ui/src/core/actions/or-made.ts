import { isUnanswered } from './action-result.ts'

/**
 * The outcome of a request that changes something. Its answer may get lost after the server has made
 * the change: then `find` looks what it led to, and gives undefined when it was not made. So nobody is
 * told of a failure that was none, and no second try makes a thing twice.
 */
export async function orMade<Value>(
  change: Promise<Value>,
  find: () => Promise<Value | undefined>,
): Promise<Value> {
  try {
    return await change
  } catch (error) {
    const made = isUnanswered(error) ? await find().catch(() => undefined) : undefined
    if (made === undefined) throw error
    return made
  }
}
