const reported = new WeakSet<object>()

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Whether nobody has reported this failure yet. Several reporters may meet the same one. */
export function isFirstReport(failure: unknown) {
  if (!isObject(failure)) return true
  if (reported.has(failure)) return false
  reported.add(failure)
  return true
}
