/**
 * Lets callers share one request. `read` sends it and stores the answer. It must not throw, and
 * must store nothing after its signal has fired. Most stores need only `createStoreRead`.
 */
export function createSharedRead(read: (signal: AbortSignal) => Promise<void>) {
  let wait = new AbortController()
  let running: Promise<void> | undefined
  let next: Promise<void> | undefined

  async function start() {
    const { signal } = (wait = new AbortController())
    await read(signal)
    if (!signal.aborted) running = undefined
    // Another request has replaced this one, or a sign-out has ended both.
    else await running
  }

  /** Joins the running request, or starts one. */
  const join = () => (running ??= start())

  return {
    join,
    /** Starts another request after the running one, which may have begun before a change. */
    askAfterwards() {
      if (!running) return join()
      if (next) return next
      const following = running.then(() => {
        if (next !== following) return undefined
        next = undefined
        return join()
      })
      next = following
      return following
    },
    /** Replaces the running request, whose answer would undo a local change. */
    askAnew() {
      if (!running) return
      wait.abort()
      next = undefined
      running = start()
    },
    /** Drops the running request and the waiting one. */
    stop() {
      wait.abort()
      running = undefined
      next = undefined
    },
  }
}
