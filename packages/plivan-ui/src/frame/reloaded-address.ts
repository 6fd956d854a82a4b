import type { NavigationType } from 'react-router'

let hasLeft = false

/** Whether the window was reloaded at this very address, and nobody has moved since. */
export function onReloadedAddress(navigationType: `${NavigationType}`, pathname: string) {
  if (hasLeft || navigationType !== 'POP') return false
  const [loaded] = performance.getEntriesByType('navigation')
  return (
    loaded instanceof PerformanceNavigationTiming &&
    loaded.type === 'reload' &&
    pathOf(loaded.name) === pathname
  )
}

/** Later visits of the address open what it names. */
export function leaveReload() {
  hasLeft = true
}

/** The page's addresses stand behind the "#". */
const pathOf = (address: string) => new URL(address).hash.replace(/^#/, '').replace(/\?.*$/s, '')
