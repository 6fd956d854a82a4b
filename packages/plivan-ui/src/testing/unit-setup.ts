import { afterEach } from 'vitest'
import { registerRealAdapters } from '../core/adapters/registry.ts'
import { api } from '../core/api/api.ts'
import { installSignOutReset } from '../core/store/plivan-store.ts'
import { enterPages } from '../frame/pages.ts'
import { PAGES } from '../shell/pages.ts'
import { resetStores } from './reset-stores.ts'

enterPages(PAGES)
registerRealAdapters(api)
installSignOutReset()

// Test files share one process, so every store gives back what a test put into it.
afterEach(resetStores)
