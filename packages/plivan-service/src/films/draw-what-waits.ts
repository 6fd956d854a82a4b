import type { Store } from '../store/store.ts'

interface Waiting<Task> {
  store: Store
  /** What is drawn next. */
  first: () => Task | undefined
  /** Whether anybody still wants it. */
  isWanted: (task: Task) => boolean
  /** Draws it and stores the result, unless the signal says that nobody wants it any more. */
  draw: (task: Task, dropped: AbortSignal) => Promise<void>
}

/**
 * Draws what stored records wait for, one after another. The records are the queue: a service that was
 * killed begins again where it was. Gives the function that ends the work.
 */
export function drawWhatWaits<Task>({ store, first, isWanted, draw }: Waiting<Task>) {
  let current: { task: Task; dropped: AbortController; over: Promise<void> } | undefined
  let isStopped = false

  async function work(task: Task, dropped: AbortSignal) {
    try {
      await draw(task, dropped)
    } catch (error) {
      // The record still waits, and is drawn again after the next change.
      console.error('What was drawn could not be stored', error)
      current = undefined
      return
    }
    current = undefined
    next()
  }

  function next() {
    // Somebody deleted it, or ended it by other means.
    if (current && !isWanted(current.task)) current.dropped.abort()
    if (current || isStopped) return
    const task = first()
    if (task === undefined) return
    const dropped = new AbortController()
    current = { task, dropped, over: Promise.resolve() }
    current.over = work(task, dropped.signal)
  }

  const stopListening = store.onCommit(next)
  next()
  return async () => {
    isStopped = true
    stopListening()
    current?.dropped.abort()
    await current?.over
  }
}
