import { create } from 'zustand'
import { NOTHING } from './action-result.ts'

/**
 * Runs one action at a time for each key, such as the id of a chat. While an action is running, a
 * second click does nothing.
 */
export function createOneAtATime() {
  const useRunning = create<{ keys: ReadonlySet<string> }>(() => ({ keys: new Set() }))

  /** Runs the action. Returns `NOTHING` if another action with the same key is running. */
  async function run<Result>(key: string, action: () => Promise<Result>) {
    const { keys } = useRunning.getState()
    if (keys.has(key)) return NOTHING
    useRunning.setState({ keys: new Set([...keys, key]) })
    try {
      return await action()
    } finally {
      const left = new Set(useRunning.getState().keys)
      left.delete(key)
      useRunning.setState({ keys: left })
    }
  }

  /** Whether an action with this key is running, for the state of its button. */
  const useIsRunning = (key: string) => useRunning(({ keys }) => keys.has(key))

  return { run, useIsRunning }
}
