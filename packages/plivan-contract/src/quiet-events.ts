const MOVES: ReadonlySet<string> = new Set([
  'ticket.reordered',
  'analysis.wait_moved',
  'execution.queue_moved',
])
const QUIET: ReadonlySet<string> = new Set([
  ...MOVES,
  'execution.progress',
  // What operators did themselves is no news.
  'message.sent',
  'variants.reviewed',
])

/** Quiet events count as nothing unread and raise no notice. */
export const isQuietEvent = (type: string) => QUIET.has(type)

/** Only loud events and moves change what the board shows. */
export const changesBoard = (type: string) => !QUIET.has(type) || MOVES.has(type)
