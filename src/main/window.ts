import type { BridgeCaller, Desktop, PageOptions, WindowSize } from '../runtime/runtime.ts'
import { isAllowedExternalUrl } from './external-links.ts'
import { log as mainLog, type Log } from './log.ts'

export const WINDOW_SIZE: WindowSize = { width: 1360, height: 860, minWidth: 960, minHeight: 640 }

interface MainWindowOptions extends Omit<PageOptions, 'onLeave'> {
  openExternal: (url: string) => Promise<void>
  log?: Log
}

/** Shows the page. Links that lead away from it open in the system browser, or not at all. */
export async function createMainWindow(
  desktop: Desktop,
  { openExternal, log = mainLog, ...page }: MainWindowOptions,
) {
  await desktop.openPage({
    ...page,
    onLeave(url) {
      if (!isAllowedExternalUrl(url)) return
      openExternal(url).catch((error: Error) => {
        log.warn('Could not open link', { error: error.message })
      })
    },
  })
}

export const isMainWindowContents = (caller: BridgeCaller) => caller.isMainPage
