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
    /** Aborts the request at once. */
    cancel: () => quiet.abort(new Error('Cancelled.')),
    /** Counts only the time until the server's next piece: a slow or paused reader is no fault. */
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
