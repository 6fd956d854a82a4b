import type { FromLayer, LayerSetup } from '../../runtime/wire.ts'
import { createCover } from './cover.ts'
import { watchKeys } from './keys.ts'
import { watchLinks } from './links.ts'
import { showMenu } from './menu.ts'
import { showMessageBox } from './message-box.ts'
import { createNotices } from './notices.ts'
import { watchShortcuts } from './shortcuts.ts'

/** The main process prepends this value to the script. */
declare const windowSetup: LayerSetup

const carry: unknown = Reflect.get(globalThis, windowSetup.binding)

if (typeof carry === 'function' && window.top === window) {
  const send = (message: FromLayer) => void carry(JSON.stringify(message))
  const { menu, developerTools } = windowSetup

  const choose = (id: number) => send({ kind: 'menu', id })

  watchLinks((url) => send({ kind: 'leave', url }))
  watchKeys(developerTools, () => showMenu(menu, choose))
  watchShortcuts(menu, choose)
  window.addEventListener('resize', () => send({ kind: 'resized' }))

  // The main process calls these by name. The script runs in an isolated world, whose globals the
  // page cannot see.
  Object.assign(globalThis, {
    layer: { showMessageBox, startDownload, ...createCover(), ...createNotices(send) },
  })
}

function startDownload(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
}
