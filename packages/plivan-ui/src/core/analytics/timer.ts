/** Starts a clock; the returned function reads it, in milliseconds. */
export function startTimer() {
  const start = performance.now()
  return () => Math.round(performance.now() - start)
}
