import type { NavigationType } from 'react-router'

let hasLeft = false

/** Whether the window was reloaded at this address and the operator has not navigated since. */
export function onReloadedAddress(navigationType: `${NavigationType}`, pathname: string) {
  if (hasLeft || navigationType !== 'POP') return false
  const [loaded] = performance.getEntriesByType('navigation')
  return (
    loaded instanceof PerformanceNavigationTiming &&
    loaded.type === 'reload' &&
    pathOf(loaded.name) === pathname
  )
}

/** Makes `onReloadedAddress` return false from now on. */
export function leaveReload() {
  hasLeft = true
}

/** The path within the application, which follows the "#". */
const pathOf = (address: string) => new URL(address).hash.replace(/^#/, '').replace(/\?.*$/s, '')
