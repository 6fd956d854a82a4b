import { join } from 'node:path'
import { browserFolder, deleteCache } from './browser/browser-folder.ts'
import { launchBrowser } from './browser/launch-browser.ts'
import { createPlaceDialogs } from './dialogs/choose-place.ts'
import { createSaveDialog } from './dialogs/save-dialog.ts'
import { openPage } from './page/open-page.ts'
import { createPageCalls } from './page/page-calls.ts'
import { watchContexts } from './page/page-contexts.ts'
import { builtPage, devServerPage } from './page/page-files.ts'
import { startPageServer } from './page/page-server.ts'
import type { Desktop, DesktopOptions, MessageBox, PageOptions } from './runtime.ts'
import { closeForeignWindows } from './window/close-foreign-windows.ts'
import { drawMenu } from './window/draw-menu.ts'
import { createLayer } from './window/layer.ts'
import { createNotices } from './window/notices.ts'
import { standardActions } from './window/standard-actions.ts'
import { closePage, watchWindow } from './window/watch-window.ts'
import { createWindowFrame } from './window/window-frame.ts'
import { keepWindowSize, readWindowSize } from './window/window-size.ts'
import type { FromLayer } from './wire.ts'

/**
 * Implements the desktop with the operator's own browser, which shows the window in a separate
 * process.
 */
export async function startDesktop(options: DesktopOptions): Promise<Desktop> {
  // By default, a signal ends this process without the `exit` event, in which other modules clean
  // up.
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit(1))
  const { host, page: source, dataDir } = options
  const sizeFile = join(dataDir, 'window-size.json')
  const size = readWindowSize(sizeFile, options.size)
  const files = 'folder' in source ? builtPage(source.folder) : devServerPage(source.devServer)
  const server = await startPageServer(host, files)
  const { pipe, page, userAgent, ended } = await launchBrowser({ ...options, size }, server.port)

  const frame = createWindowFrame(pipe, page)
  const contexts = watchContexts(page)
  let onLeave: PageOptions['onLeave'] = () => {}
  let onPrint: PageOptions['onPrint']
  closeForeignWindows(pipe, page.targetId, (url) => onLeave(url))
  const calls = createPageCalls({
    page,
    contexts,
    server,
    onLeave: (url) => onLeave(url),
    onPrint: () => void print(),
  })
  const layer = createLayer(page, contexts)
  const notices = createNotices(layer)
  const places = createPlaceDialogs(layer, createSaveDialog(pipe, layer, server))
  const windowSize = keepWindowSize(frame, options.size, sizeFile)
  // In headless mode, the page reports a small screen, which must not limit the window's size.
  if (!options.headless) windowSize.opened()
  const closed = watchWindow(pipe, page, ended)

  async function print() {
    const { data } = await page.send('Page.printToPDF', {
      printBackground: true,
      preferCSSPageSize: true,
    })
    onPrint?.(Buffer.from(data, 'base64'))
  }

  async function showMessageBox(box: MessageBox) {
    // A box that disappeared with its page counts as closed.
    const pressed = await layer('showMessageBox', box).catch(() => null)
    return typeof pressed === 'number' ? pressed : box.buttons.length - 1
  }

  const showAbout = () =>
    showMessageBox({
      kind: 'info',
      message: options.name,
      detail: `Version ${options.version}`,
      buttons: ['OK'],
    })

  return {
    closed,
    ...places,
    showMessageBox,
    createNotice: notices.create,
    send: calls.send,
    delivered: calls.delivered,
    handle: calls.handle,
    userAgent,

    async openPage(pageOptions) {
      const menu = drawMenu(pageOptions.menu, standardActions(pipe, page, frame, showAbout))
      onLeave = pageOptions.onLeave
      onPrint = pageOptions.onPrint

      function onLayer(message: FromLayer) {
        if (message.kind === 'leave') onLeave(message.url)
        // An action fails only when its window closes.
        if (message.kind === 'menu') menu.run(message.id).catch(() => {})
        if (message.kind === 'resized') windowSize.resized()
        if (message.kind === 'notice') notices.receive(message)
      }
      await openPage({
        pipe,
        page,
        server,
        desktop: options,
        options: pageOptions,
        menu: menu.drawn,
        onLayer,
      }).catch(async (error: unknown) => {
        await pipe.send('Browser.close').catch(() => {})
        // If the window has crashed, this throws the crash, which explains more than the failed
        // call.
        await closed
        throw error
      })
    },

    clearCache: async () => {
      await page
        .send('Network.clearBrowserCache')
        // The window has closed, so the files are deleted once the browser has ended.
        .catch(() => ended.then(() => deleteCache(browserFolder(dataDir))))
    },

    quit: () => closePage(page),

    focus: async () => {
      const { windowState } = await frame.read()
      if (windowState === 'minimized') await frame.change({ windowState: 'normal' })
      await page.send('Page.bringToFront')
    },
  }
}
