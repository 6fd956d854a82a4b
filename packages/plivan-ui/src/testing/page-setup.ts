import '../styles.css'
import { afterEach, beforeAll } from 'vitest'
import { cleanup } from 'vitest-browser-react'
import { registerRealAdapters } from '../core/adapters/registry.ts'
import { api } from '../core/api/api.ts'
import { installSignOutReset } from '../core/store/plivan-store.ts'
import { registerPages } from '../frame/pages.ts'
import { PAGES } from '../shell/pages.ts'
import { resetStores } from './reset-stores.ts'

registerPages(PAGES)
registerRealAdapters(api)
installSignOutReset()

beforeAll(() => {
  const still = new CSSStyleSheet()
  still.replaceSync(
    '*, ::before, ::after { animation-duration: 0s !important; transition-duration: 0s !important }',
  )
  document.adoptedStyleSheets.push(still)
})

afterEach(async () => {
  await cleanup()
  resetStores()
})
