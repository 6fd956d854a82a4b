import type { Protocol } from 'devtools-protocol/types/protocol.js'
import type { BrowserPipe } from '../browser/browser-pipe.ts'

/**
 * Frames of other sites run none of our scripts, so a link in them can open a window. It is
 * closed as soon as it says where it wanted to go.
 */
export function stopWindows(pipe: BrowserPipe, ownTarget: string, onLeave: (url: string) => void) {
  const stopped = new Set<string>()

  function look({ targetInfo: { targetId, type, url } }: Protocol.Target.TargetInfoChangedEvent) {
    const foreign = type === 'page' && targetId !== ownTarget && !url.startsWith('devtools:')
    if (!foreign || url === '' || stopped.has(targetId)) return
    stopped.add(targetId)
    onLeave(url)
    // It may have closed by itself.
    pipe.send('Target.closeTarget', { targetId }).catch(() => {})
  }
  pipe.on('Target.targetCreated', look)
  pipe.on('Target.targetInfoChanged', look)
}
