/**
 * Works out a result once for each record. Records are replaced when they change, so a record that
 * is still the same object has the same result.
 */
export function rememberEach<Item extends object, Result>(make: (item: Item) => Result) {
  const results = new WeakMap<Item, { result: Result }>()
  return (item: Item): Result => {
    const known = results.get(item)
    if (known) return known.result
    const result = make(item)
    results.set(item, { result })
    return result
  }
}
