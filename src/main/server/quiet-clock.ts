/** Ends an exchange when the server stays quiet for too long, however long the whole may take. */
export function createQuietClock() {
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
    /** Ends the exchange at once. */
    cancel: () => quiet.abort(new Error('Cancelled.')),
    /** Runs only while the server's next piece is awaited: a slow or paused reader is no fault. */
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
