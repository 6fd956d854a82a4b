/**
 * Caches the result of `make` for each record. A changed record is a new object, so the cached
 * result is valid for the same object and the same `more`.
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
