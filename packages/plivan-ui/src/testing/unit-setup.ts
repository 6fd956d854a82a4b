import { afterEach } from 'vitest'
import { resetStores } from './reset-stores.ts'

// Test files share one process, so every store gives back what a test put into it.
afterEach(resetStores)
