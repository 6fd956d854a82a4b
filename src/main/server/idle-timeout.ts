/** Aborts a request when the server sends nothing for too long, without limiting the total time. */
export function createIdleTimeout() {
  const quiet = new AbortController()
  let timer: NodeJS.Timeout | undefined

  const stop = () => clearTimeout(timer)

  function arm(ms: number) {
    stop()
    timer = setTimeout(() => quiet.abort(new Error('The server went quiet.')), ms)
  }

  return {
    signal: quiet.signal,
    arm,
    stop,
    /** Aborts the request immediately. */
    cancel: () => quiet.abort(new Error('Cancelled.')),
    /**
     * Measures only the wait for the server's next chunk, not the time that a slow or paused reader
     * takes.
     */
    async *watch(body: AsyncIterable<Uint8Array>, idleMs: number) {
      try {
        arm(idleMs)
        for await (const piece of body) {
          stop()
          yield piece
          arm(idleMs)
        }
      } finally {
        stop()
      }
    },
  }
}
