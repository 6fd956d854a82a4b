import { withSignal } from '../errors/abort.ts'
import { onSignOut } from '../sign-out.ts'

/** Runs async tasks one at a time, in the order of the calls. */
export function createQueue() {
  const life = new AbortController()
  let last: Promise<unknown> = Promise.resolve()

  return {
    /** Rejects with an abort error if the queue is stopped before the task has ended. */
    run<Answer>(work: () => Promise<Answer>): Promise<Answer> {
      const running = last.then(() => {
        life.signal.throwIfAborted()
        return withSignal(work(), life.signal)
      })
      last = running.catch(() => {})
      return running
    },
    /** Resolves when all tasks queued so far have ended. */
    ended: () => last,
    isStopped: () => life.signal.aborted,
    stop: () => life.abort(),
  }
}

/** Keeps one object per key, such as the id of a chat. A sign-out stops them all. */
export function perKey<One extends { stop: () => void }>(create: (key: string) => One) {
  const made = new Map<string, One>()
  onSignOut(() => {
    for (const one of made.values()) one.stop()
    made.clear()
  })
  return (key: string) => {
    const one = made.get(key) ?? create(key)
    made.set(key, one)
    return one
  }
}
