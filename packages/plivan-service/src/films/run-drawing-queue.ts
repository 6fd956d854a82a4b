import type { Store } from '../store/store.ts'

interface Waiting<Task> {
  store: Store
  /** Returns the next task to draw. */
  first: () => Task | undefined
  /** Whether the result is still needed. */
  isWanted: (task: Task) => boolean
  /** Draws the task and stores the result. The signal aborts once the result is no longer needed. */
  draw: (task: Task, dropped: AbortSignal) => Promise<void>
}

/**
 * Draws the tasks of stored records, one at a time. The records are the queue, so a killed service
 * resumes where it stopped. Returns a function that stops the queue.
 */
export function runDrawingQueue<Task>({ store, first, isWanted, draw }: Waiting<Task>) {
  let current: { task: Task; dropped: AbortController; over: Promise<void> } | undefined
  let isStopped = false

  async function work(task: Task, dropped: AbortSignal) {
    try {
      await draw(task, dropped)
    } catch (error) {
      // The record is still queued, and is drawn again after the next change.
      console.error('What was drawn could not be stored', error)
      current = undefined
      return
    }
    current = undefined
    next()
  }

  function next() {
    // The task was deleted or has ended in another way.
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
