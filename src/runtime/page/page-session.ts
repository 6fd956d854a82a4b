import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping.js'
import type { BrowserPipe } from '../browser/browser-pipe.ts'

type Events = ProtocolMapping.Events

/** The part of the debugging protocol that concerns only the window's page. */
function createPageSession(pipe: BrowserPipe, sessionId: string, targetId: string) {
  const send: BrowserPipe['send'] = (method, params) => pipe.send(method, params, sessionId)
  return {
    sessionId,
    /** Also the id of the page's main frame. */
    targetId,
    send,
    on<Name extends keyof Events>(name: Name, listener: (params: Events[Name][0]) => void) {
      pipe.on(name, (params, from) => {
        if (from === sessionId) listener(params)
      })
    },
  }
}

export type PageSession = ReturnType<typeof createPageSession>

/** Attaches to the window's page as soon as it exists, and turns on events about all windows. */
export async function attachToPage(pipe: BrowserPipe) {
  const attached = new Promise<PageSession>((resolve) => {
    pipe.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      resolve(createPageSession(pipe, sessionId, targetInfo.targetId))
    })
  })
  await Promise.all([
    pipe.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: false,
      flatten: true,
      filter: [{ type: 'page' }],
    }),
    pipe.send('Target.setDiscoverTargets', { discover: true }),
  ])
  return attached
}
