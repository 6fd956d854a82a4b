/** Freezes a record and every record and function within it. */
export function deepFreeze<Value extends object>(value: Value): Readonly<Value> {
  for (const member of Object.values(value)) {
    if (typeof member === 'object' && member !== null) deepFreeze(member)
    if (typeof member === 'function') Object.freeze(member)
  }
  return Object.freeze(value)
}
