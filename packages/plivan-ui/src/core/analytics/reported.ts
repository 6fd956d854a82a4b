const reported = new WeakSet<object>()

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null

/**
 * Returns true the first time that a failure is passed in, because several reporters may catch the
 * same one.
 */
export function claimReport(failure: unknown) {
  if (!isObject(failure)) return true
  if (reported.has(failure)) return false
  reported.add(failure)
  return true
}
