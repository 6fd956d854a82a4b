export type ServerClock = ReturnType<typeof createServerClock>

/** The time as a server has it. A computer's own clock may be wrong, or be put right meanwhile. */
export function createServerClock() {
  /** The server's time when this process started. */
  let origin = performance.timeOrigin

  return {
    now: () => origin + performance.now(),
    /** Reads the date that an answer of the server carries. */
    learn(date: string | null) {
      const time = Date.parse(date ?? '')
      if (!Number.isNaN(time)) origin = time - performance.now()
    },
  }
}
