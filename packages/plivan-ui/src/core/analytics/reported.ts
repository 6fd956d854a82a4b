const reported = new WeakSet<object>()

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Several reporters may meet one failure. True for the first of them only. */
export function isFirstReport(failure: unknown) {
  if (!isObject(failure)) return true
  if (reported.has(failure)) return false
  reported.add(failure)
  return true
}
