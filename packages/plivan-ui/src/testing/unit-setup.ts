import { afterEach, beforeEach, vi } from 'vitest'
import { registerRealAdapters } from '../core/adapters/registry.ts'
import { api } from '../core/api/api.ts'
import { installSignOutReset } from '../core/store/plivan-store.ts'
import { registerPages } from '../frame/pages.ts'
import { PAGES } from '../shell/pages.ts'
import { resetStores } from './reset-stores.ts'
import { installServer, refusal } from './stand-in-bridge.ts'

registerPages(PAGES)
registerRealAdapters(api)
installSignOutReset()

const removeServer = () =>
  void installServer(() => refusal(503, 'UPSTREAM_UNAVAILABLE', 'No server here'))

// Test files share one process, so no test may reach the server that another one has installed.
beforeEach(removeServer)
// For the same reason, every store and the clock are reset after each test.
afterEach(() => {
  // A read that the test left behind would otherwise fill a store again after its reset.
  removeServer()
  resetStores()
  vi.useRealTimers()
})
