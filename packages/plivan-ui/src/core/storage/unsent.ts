import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../sign-out.ts'
import { keepUnsent } from './keep-unsent.ts'

interface Kept<Value> {
  name: string
  schema: z.ZodType<Value>
}

/**
 * Holds unsent dialog input by the id of its subject. It survives an accidental click outside the
 * dialog and, with `kept`, also a restart.
 */
export function createUnsent<Value>(empty: Value, kept?: Kept<Value>) {
  const useHeld = create<Readonly<Record<string, Value>>>(() => ({}))
  onUserLeft(() => useHeld.setState({}, true))
  if (kept) {
    const isWritten = (value: Value) => JSON.stringify(value) !== JSON.stringify(empty)
    keepUnsent(useHeld, {
      name: kept.name,
      schema: z.record(z.string(), kept.schema),
      written(held) {
        const written = Object.entries(held).filter(([, value]) => isWritten(value))
        return written.length > 0 ? Object.fromEntries(written) : null
      },
      putBack: (held) => held,
    })
  }

  function useUnsent(id: string) {
    const value = useHeld((held) => held[id] ?? empty)
    const change = (next: (before: Value) => Value) =>
      useHeld.setState((held) => ({ [id]: next(held[id] ?? empty) }))
    return [value, change] as const
  }
  return Object.assign(useUnsent, {
    now: (id: string) => useHeld.getState()[id] ?? empty,
    write: (id: string, value: Value) => useHeld.setState({ [id]: value }),
  })
}
