/** Processes the entries in order, a few at a time. After a cancel, no further entry is started. */
export async function runInParallel<Entry>(
  entries: readonly Entry[],
  parallel: number,
  signal: AbortSignal,
  work: (entry: Entry) => Promise<void>,
) {
  // All workers take their entries from this iterator.
  const waiting = entries.values()
  async function takeOneByOne() {
    for (const entry of waiting) {
      if (signal.aborted) return
      await work(entry)
    }
  }
  await Promise.all(Array.from({ length: Math.max(parallel, 1) }, takeOneByOne))
}
