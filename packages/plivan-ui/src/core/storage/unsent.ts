import { create } from 'zustand'
import { onUserLeft } from '../sign-out.ts'

/**
 * For what is written in a window and not sent yet, by the id of what it is about. It is there again
 * when the window was closed by a press beside it.
 */
export function createUnsent<Value>(empty: Value) {
  const useHeld = create<Readonly<Record<string, Value>>>(() => ({}))
  onUserLeft(() => useHeld.setState({}, true))

  return function useUnsent(id: string) {
    const value = useHeld((held) => held[id] ?? empty)
    const change = (next: (before: Value) => Value) =>
      useHeld.setState((held) => ({ [id]: next(held[id] ?? empty) }))
    return [value, change] as const
  }
}
