/** How far the server's clock is ahead of this computer's, which may be set wrongly. */
let aheadMs = 0

/**
 * The `Date` header has only whole seconds and arrives late. Following smaller differences would
 * make clocks jump.
 */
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

/** Converts a server time to this computer's clock. */
export const localTime = (time: number) => time - aheadMs

/** The time stamp for data that all members read, such as an entry of a log. */
export const timeStamp = () => new Date(serverTime()).toISOString()
