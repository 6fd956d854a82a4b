import type { BrowserPipe } from '../browser/browser-pipe.ts'
import type { PageSession } from '../page/page-session.ts'

const WINDOW_BROKE = 'The window closed because of a fault. Start the application again.'
const PAGE_KEEPS_ENDING =
  'The window stopped working several times. Close other programs to free memory, then start the application again.'

/** A page whose process ends so often would only flicker. */
const ENDS_MAX = 3
const WITHIN_MS = 60_000

/**
 * Settles when the window is gone, and fails when nobody closed it. A page whose process has ended
 * is loaded again, before the person can read what the browser says about that.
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
    // Some browsers go on without a window. Others are ending already.
    if (targetId === page.targetId) pipe.send('Browser.close').catch(() => {})
  })

  const closed = ended.then((fault) => {
    if (keepsEnding()) throw new Error(PAGE_KEEPS_ENDING)
    if (fault !== null) throw new Error(WINDOW_BROKE, { cause: new Error(fault) })
  })
  // It may fail before anybody waits for it. Whoever waits later still hears of that.
  closed.catch(() => {})
  return closed
}

/**
 * Closes the window as its own button does, so that the page can still send what waits. A browser
 * that is told to end tells its pages nothing.
 */
export async function closePage(page: PageSession) {
  await page.send('Page.close')
}

/** Loads the page again. The keyboard's focus went with its process, and only a loaded page takes it. */
async function revive(page: PageSession) {
  const loaded = new Promise((resolve) => page.on('Page.loadEventFired', resolve))
  await page.send('Page.reload')
  await loaded
  await page.send('Page.bringToFront')
}
