import { readFileSync } from 'node:fs'
import type { BrowserPipe } from '../browser/browser-pipe.ts'
import type { DesktopOptions, PageOptions } from '../runtime.ts'
import type { DrawnMenu, FromLayer, LayerSetup, PageSetup } from '../wire.ts'
import { PAGE_NAMES } from './page-calls.ts'
import { LAYER_WORLD } from './page-contexts.ts'
import { guardRequests } from './page-requests.ts'
import { MEDIA_PATH, type PageServer } from './page-server.ts'
import type { PageSession } from './page-session.ts'

const LAYER_BINDING = 'layerBinding'

interface OpenPageInput {
  pipe: BrowserPipe
  page: PageSession
  server: PageServer
  desktop: Pick<DesktopOptions, 'host' | 'scripts'>
  options: PageOptions
  menu: DrawnMenu[]
  onLayer: (message: FromLayer) => void
}

/** Prepares the empty window, then loads its page. */
export async function openPage({
  pipe,
  page,
  server,
  desktop,
  options,
  menu,
  onLayer,
}: OpenPageInput) {
  const origin = `http://${desktop.host}`
  const mediaPrefix = options.media.prefix
  const pageSetup: PageSetup = {
    ...PAGE_NAMES,
    media: { prefix: mediaPrefix, path: MEDIA_PATH },
    printsToFile: options.onPrint !== undefined,
    info: options.info,
  }
  const layerSetup: LayerSetup = {
    binding: LAYER_BINDING,
    menu,
    developerTools: options.developerTools,
  }

  page.on('Runtime.bindingCalled', ({ name, payload }) => {
    if (name === LAYER_BINDING) onLayer(JSON.parse(payload))
  })
  page.on('Page.frameNavigated', ({ frame }) => {
    if (!frame.parentId) options.onNavigation()
  })

  await Promise.all([
    page.send('Page.enable'),
    page.send('Runtime.enable'),
    page.send('Runtime.addBinding', { name: PAGE_NAMES.binding }),
    page.send('Runtime.addBinding', { name: LAYER_BINDING, executionContextName: LAYER_WORLD }),
    page.send('Page.addScriptToEvaluateOnNewDocument', {
      source: scriptWith(desktop.scripts.page, pageSetup),
    }),
    page.send('Page.addScriptToEvaluateOnNewDocument', {
      source: scriptWith(desktop.scripts.layer, layerSetup),
      worldName: LAYER_WORLD,
    }),
    page.send('Network.setCookie', {
      ...server.cookie,
      url: origin,
      httpOnly: true,
      sameSite: 'Strict',
    }),
    guardRequests(page, { ...options, origin, mediaPrefix }),
    pipe.send('Browser.setPermission', {
      origin,
      permission: { name: 'notifications' },
      setting: 'granted',
    }),
    pipe.send('Browser.setDownloadBehavior', { behavior: 'default', eventsEnabled: true }),
  ])
  server.open(options.media)
}

/**
 * Puts the setup values into the built script's own text, because the script runs before it could
 * ask for them.
 */
function scriptWith(file: string, setup: PageSetup | LayerSetup) {
  const script = readFileSync(file, 'utf8')
  return `(function (windowSetup) {${script}\n})(${JSON.stringify(setup)})`
}
