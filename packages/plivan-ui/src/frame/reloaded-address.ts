import type { NavigationType } from 'react-router'

let hasLeft = false

/**
 * Whether the window was reloaded at this very address, and the operator has not gone elsewhere
 * since.
 */
export function onReloadedAddress(navigationType: `${NavigationType}`, pathname: string) {
  if (hasLeft || navigationType !== 'POP') return false
  const [loaded] = performance.getEntriesByType('navigation')
  return (
    loaded instanceof PerformanceNavigationTiming &&
    loaded.type === 'reload' &&
    pathOf(loaded.name) === pathname
  )
}

/** From now on, visits of the address open what it names. */
export function leaveReload() {
  hasLeft = true
}

/** The page's addresses come after the "#". */
const pathOf = (address: string) => new URL(address).hash.replace(/^#/, '').replace(/\?.*$/s, '')
