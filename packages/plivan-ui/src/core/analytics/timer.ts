/** Starts a timer. The returned function tells the elapsed milliseconds. */
export function startTimer() {
  const start = performance.now()
  return () => Math.round(performance.now() - start)
}
