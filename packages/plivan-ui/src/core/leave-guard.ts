/** Called with the navigation that the operator has started. Calling `go` continues it. */
type Ask = (go: () => void) => void

let guard: { ask: Ask; state: unknown; address: string } | null = null

/**
 * Lets a guard stop a history navigation before the router sees it. Call this before the router
 * starts to listen, because the window calls its listeners in order.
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

/** Calls `ask` before every navigation away from the page, until the returned function is called. */
export function guardPage(ask: Ask) {
  const own = { ask, state: history.state as unknown, address: location.href }
  guard = own
  return () => {
    if (guard === own) guard = null
  }
}

/** Leaves the page with `go`, unless a guard asks first. */
export function leavePage(go: () => void) {
  if (guard) guard.ask(go)
  else go()
}
