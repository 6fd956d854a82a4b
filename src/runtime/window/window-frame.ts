import type { Protocol } from 'devtools-protocol/types/protocol.js'
import type { BrowserPipe } from '../browser/browser-pipe.ts'

export type Bounds = Protocol.Browser.Bounds

/** The window's size and state on the screen. */
export function createWindowFrame(pipe: BrowserPipe, targetId: string) {
  const find = () => pipe.send('Browser.getWindowForTarget', { targetId })
  return {
    read: async () => (await find()).bounds,
    async change(bounds: Bounds) {
      const { windowId } = await find()
      await pipe.send('Browser.setWindowBounds', { windowId, bounds })
    },
  }
}

export type WindowFrame = ReturnType<typeof createWindowFrame>
