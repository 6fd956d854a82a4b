import { afterEach } from 'vitest'
import { enterPages } from '../frame/pages.ts'
import { PAGES } from '../shell/pages.ts'
import { resetStores } from './reset-stores.ts'

enterPages(PAGES)

// Test files share one process, so every store gives back what a test put into it.
afterEach(resetStores)
