import type { Protocol } from 'devtools-protocol/types/protocol.js'
import type { BrowserPipe } from '../browser/browser-pipe.ts'
import type { PageSession } from '../page/page-session.ts'

export type Bounds = Protocol.Browser.Bounds
export type Room = Record<'width' | 'height', number>

/** Only a page can tell how much of the screen the taskbars leave free. */
const READ_ROOM = '({ width: screen.availWidth, height: screen.availHeight })'

/** Reads and changes the window's size and state. */
export function createWindowFrame(pipe: BrowserPipe, page: PageSession) {
  const find = () => pipe.send('Browser.getWindowForTarget', { targetId: page.targetId })
  return {
    read: async () => (await find()).bounds,
    /** The part of the screen that a window may fill. */
    async readRoom(): Promise<Room> {
      const asked = { expression: READ_ROOM, returnByValue: true }
      return (await page.send('Runtime.evaluate', asked)).result.value
    },
    async change(bounds: Bounds) {
      const { windowId } = await find()
      await pipe.send('Browser.setWindowBounds', { windowId, bounds })
    },
  }
}

export type WindowFrame = ReturnType<typeof createWindowFrame>
