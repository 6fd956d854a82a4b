import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping.js'
import type { BrowserPipe } from './browser-pipe.ts'

type Events = ProtocolMapping.Events

/** The part of the debugging protocol that speaks to the window's page alone. */
function createPageSession(pipe: BrowserPipe, sessionId: string, targetId: string) {
  const send: BrowserPipe['send'] = (method, params) => pipe.send(method, params, sessionId)
  return {
    sessionId,
    /** Also the name of the page's main frame. */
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

/** Waits for the window's page and takes hold of it. */
export async function attachToPage(pipe: BrowserPipe) {
  const found = new Promise<string>((resolve) => {
    pipe.on('Target.targetCreated', ({ targetInfo }) => {
      if (targetInfo.type === 'page') resolve(targetInfo.targetId)
    })
  })
  await pipe.send('Target.setDiscoverTargets', { discover: true })
  const targetId = await found
  const { sessionId } = await pipe.send('Target.attachToTarget', { targetId, flatten: true })
  return createPageSession(pipe, sessionId, targetId)
}
