const TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z$/

/** Copies a value and makes every time in it earlier. */
export function shiftTimes<Value>(value: Value, byMs: number): Value {
  return JSON.parse(JSON.stringify(value), (_, member: unknown) =>
    typeof member === 'string' && TIME.test(member)
      ? new Date(Date.parse(member) - byMs).toISOString()
      : member,
  )
}
