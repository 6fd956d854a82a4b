/** A store, or another derived value. */
type Source = {
  subscribe: (listener: () => void) => () => void
} & ({ getState: () => unknown } | { getSnapshot: () => unknown })

const stateOf = (source: Source) =>
  'getState' in source ? source.getState() : source.getSnapshot()

/** Computes a value from several stores, and recomputes it only after one of them has changed. */
export function derive<Result>(sources: readonly Source[], compute: () => Result) {
  let last: { states: unknown[]; result: Result } | undefined

  function getSnapshot() {
    const states = sources.map(stateOf)
    if (!last?.states.every((state, at) => state === states[at])) {
      last = { states, result: compute() }
    }
    return last.result
  }

  function subscribe(listener: () => void) {
    const stops = sources.map((source) => source.subscribe(listener))
    return () => {
      for (const stop of stops) stop()
    }
  }

  return { getSnapshot, subscribe }
}
