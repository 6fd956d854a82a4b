const abortError = () => new DOMException('The request was aborted', 'AbortError')

/** True if the caller stopped waiting. These errors are neither shown nor reported. */
export const isAbortError = (error: unknown) =>
  error instanceof Error && error.name === 'AbortError'

/** Stops waiting when the signal fires. The work itself continues, but its result is ignored. */
export function withSignal<Value>(work: Promise<Value>, signal?: AbortSignal): Promise<Value> {
  if (!signal) return work
  return new Promise((resolve, reject) => {
    const stop = () => reject(abortError())
    if (signal.aborted) stop()
    signal.addEventListener('abort', stop, { once: true })
    void work.then(resolve, reject).finally(() => signal.removeEventListener('abort', stop))
  })
}
