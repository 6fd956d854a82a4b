import type { BrowserPipe } from '../browser/browser-pipe.ts'
import type { PageSession } from '../page/page-session.ts'

const WINDOW_BROKE = 'The window closed because of a fault. Start the application again.'
const PAGE_KEEPS_ENDING =
  'The window stopped working several times. Close other programs to free memory, then start the application again.'

/** A page whose process ends this often is not reloaded again: it would only flicker. */
const ENDS_MAX = 3
const WITHIN_MS = 60_000

/**
 * Settles when the window has closed, and rejects when it has crashed. A page whose process has
 * ended is reloaded before the operator can read the browser's message about it.
 */
export function watchWindow(
  pipe: BrowserPipe,
  page: PageSession,
  ended: Promise<string | null>,
): Promise<void> {
  let ends: number[] = []
  const keepsEnding = () => ends.length >= ENDS_MAX

  pipe.on('Target.targetCrashed', ({ targetId }) => {
    if (targetId !== page.targetId) return
    const now = performance.now()
    ends = [...ends.filter((end) => now - end < WITHIN_MS), now]
    const next = keepsEnding() ? pipe.send('Browser.close') : revive(page)
    // The window may be closing already.
    next.catch(() => {})
  })

  pipe.on('Target.targetDestroyed', ({ targetId }) => {
    // Some browsers keep running without a window. Others are already ending.
    if (targetId === page.targetId) pipe.send('Browser.close').catch(() => {})
  })

  const closed = ended.then((fault) => {
    if (keepsEnding()) throw new Error(PAGE_KEEPS_ENDING)
    if (fault !== null) throw new Error(WINDOW_BROKE, { cause: new Error(fault) })
  })
  // It may reject before the caller awaits it, and must not count as unhandled until then.
  closed.catch(() => {})
  return closed
}

/**
 * Closes the window as its own button does, so that the page can still send pending data. A browser
 * that is told to quit does not notify its pages.
 */
export async function closePage(page: PageSession) {
  await page.send('Page.close')
}

/**
 * Reloads the page and gives it the keyboard focus, which was lost with its process and which only
 * a loaded page accepts.
 */
async function revive(page: PageSession) {
  const loaded = new Promise((resolve) => page.on('Page.loadEventFired', resolve))
  await page.send('Page.reload')
  await loaded
  await page.send('Page.bringToFront')
}
