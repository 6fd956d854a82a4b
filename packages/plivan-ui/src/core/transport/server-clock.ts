/** How far the server's clock is ahead of this computer's, which may be set wrongly. */
let aheadMs = 0

/** Answers tell whole seconds and take their time. Smaller changes would only make clocks jump. */
const UNSURE_MS = 3000

/** Learns the server's time from the headers of an answer. */
export function followServerClock({ date = '' }: Readonly<Record<string, string>>) {
  const ahead = Date.parse(date) - Date.now()
  if (Math.abs(ahead - aheadMs) > UNSURE_MS) aheadMs = ahead
}

/**
 * The time that all computers agree on, to a second or two. Use it for what other members compare
 * with their own times.
 */
export const serverTime = (now = Date.now()) => now + aheadMs

/** A time of the server as this computer's clock shows it. */
export const localTime = (time: number) => time - aheadMs

/** Marks what all members read, such as an entry of a log. */
export const timeStamp = () => new Date(serverTime()).toISOString()
