/**
 * Works out a result once for each record. Records are replaced when they change, so a record that
 * is still the same object has the same result, as long as `more` is the same too.
 */
export function memoizeEach<Item extends object, More extends unknown[], Result>(
  make: (item: Item, ...more: More) => Result,
) {
  const results = new WeakMap<Item, { more: More; result: Result }>()
  return (item: Item, ...more: More): Result => {
    const known = results.get(item)
    if (known && isSame(known.more, more)) return known.result
    const result = make(item, ...more)
    results.set(item, { more, result })
    return result
  }
}

/** A missing argument counts as undefined. */
const isSame = (a: readonly unknown[], b: readonly unknown[]) =>
  (a.length > b.length ? a : b).every((_, place) => a[place] === b[place])
