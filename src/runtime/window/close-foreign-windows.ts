import type { Protocol } from 'devtools-protocol/types/protocol.js'
import type { BrowserPipe } from '../browser/browser-pipe.ts'

/**
 * Closes windows that links in frames of other sites have opened, since none of our scripts run
 * there to prevent it. A window is closed as soon as its address is known.
 */
export function closeForeignWindows(
  pipe: BrowserPipe,
  ownTarget: string,
  onLeave: (url: string) => void,
) {
  const stopped = new Set<string>()

  function look({ targetInfo: { targetId, type, url } }: Protocol.Target.TargetInfoChangedEvent) {
    const foreign = type === 'page' && targetId !== ownTarget && !url.startsWith('devtools:')
    if (!foreign || url === '' || stopped.has(targetId)) return
    stopped.add(targetId)
    onLeave(url)
    // The window may have closed already.
    pipe.send('Target.closeTarget', { targetId }).catch(() => {})
  }
  pipe.on('Target.targetCreated', look)
  pipe.on('Target.targetInfoChanged', look)
}
