const MOVES: ReadonlySet<string> = new Set([
  'ticket.reordered',
  'analysis.wait_moved',
  'execution.queue_moved',
])
const QUIET: ReadonlySet<string> = new Set([
  ...MOVES,
  'execution.progress',
  // The operator's own actions are not news.
  'message.sent',
  'variants.reviewed',
])

/** Quiet events neither count as unread nor raise a notification. */
export const isQuietEvent = (type: string) => QUIET.has(type)

/** Quiet events do not change what the board shows, except for moves. */
export const changesBoard = (type: string) => !QUIET.has(type) || MOVES.has(type)
