/** Gets the way that the operator was about to take. */
type Ask = (go: () => void) => void

let guard: { ask: Ask; state: unknown; address: string } | null = null

/**
 * Hears of moves through the history before the router, so call it before that starts to listen: the
 * window tells its listeners in their order.
 */
export const watchHistory = () => window.addEventListener('popstate', keepHere)

function keepHere(event: Event) {
  if (!guard) return
  const { ask, state, address } = guard
  event.stopImmediatePropagation()
  history.pushState(state, '', address)
  ask(() => {
    guard = null
    history.back()
  })
}

/** Keeps the operator on the page until the returned operation is called. */
export function guardPage(ask: Ask) {
  const own = { ask, state: history.state as unknown, address: location.href }
  guard = own
  return () => {
    if (guard === own) guard = null
  }
}

/** Takes a way out of the page, unless the page asks first. */
export function leavePage(go: () => void) {
  if (guard) guard.ask(go)
  else go()
}
