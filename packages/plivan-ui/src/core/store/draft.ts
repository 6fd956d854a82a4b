/** Collects changes to a record in a copy. Without changes, `done` returns the record itself. */
export function draftOf<Value>(record: Readonly<Record<string, Value>>) {
  let copy: Record<string, Value> | undefined

  return {
    get: (key: string) => (copy ?? record)[key],
    set(key: string, value: Value) {
      if ((copy ?? record)[key] !== value) (copy ??= { ...record })[key] = value
    },
    remove(key: string) {
      if (key in (copy ?? record)) delete (copy ??= { ...record })[key]
    },
    done: () => copy ?? record,
  }
}
