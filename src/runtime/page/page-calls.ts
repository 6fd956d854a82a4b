import type { IncomingMessage, ServerResponse } from 'node:http'
import { systemErrorCode } from '../error-code.ts'
import type { AnswerCall, BridgeCaller, IncomingFile } from '../runtime.ts'
import type { FromPage, ToPage } from '../wire.ts'
import { createOutbox } from './outbox.ts'
import type { PageContexts } from './page-contexts.ts'
import type { PageServer } from './page-server.ts'
import type { PageSession } from './page-session.ts'

/**
 * The global names by which the page's script and the main process find each other. Both are
 * removed once they have been used.
 */
export const PAGE_NAMES = { binding: 'windowBinding', receiver: 'windowReceiver' }

/** The page fetches longer answers with a request, which is faster. */
const MESSAGE_MAX_CHARACTERS = 64 * 1024

type Call = Extract<FromPage, { kind: 'call' }>

interface PageCallsDeps {
  page: PageSession
  contexts: PageContexts
  server: PageServer
  onLeave: (url: string) => void
  onPrint: () => void
}

/** Answers the page's calls, and sends it messages. */
export function createPageCalls({ page, contexts, server, onLeave, onPrint }: PageCallsDeps) {
  const handlers = new Map<string, AnswerCall>()
  /** Belongs to the loaded page. Undefined until that page is ready for messages. */
  let outbox: ReturnType<typeof openOutbox> | undefined

  function openOutbox(contextId: number) {
    const receiver = takeReceiver(contextId)
    // The page may be reloaded immediately. Sending to it then fails, which the outbox handles.
    receiver.catch(() => {})
    return createOutbox<ToPage>(async (messages) =>
      page.send('Runtime.callFunctionOn', {
        objectId: await receiver,
        functionDeclaration: 'function (messages) { this(messages) }',
        arguments: [{ value: messages }],
      }),
    )
  }

  /** Takes the page's function for messages out of its globals. */
  async function takeReceiver(contextId: number) {
    const name = `globalThis.${PAGE_NAMES.receiver}`
    const expression = `(() => { const taken = ${name}; delete ${name}; return taken })()`
    const { result } = await page.send('Runtime.evaluate', { contextId, expression })
    return result.objectId
  }

  function answerMessage(id: number, value: unknown): ToPage {
    if (value instanceof Uint8Array) {
      return { kind: 'fetch', id, address: offer(value), form: 'bytes' }
    }
    const text = JSON.stringify(value) ?? ''
    return text.length > MESSAGE_MAX_CHARACTERS
      ? { kind: 'fetch', id, address: offer(Buffer.from(text)), form: 'json' }
      : { kind: 'answer', id, value }
  }

  const offer = (bytes: Uint8Array) => server.once((_, response) => void response.end(bytes))

  async function reply(caller: BridgeCaller, { id, channel, args }: Call) {
    // A reloaded page numbers its calls from the start again, and must not get this answer.
    const asker = outbox
    let answer: ToPage
    try {
      const handler = handlers.get(channel)
      if (!handler) throw new Error(`Nothing answers "${channel}"`)
      answer = answerMessage(id, await handler(caller, args))
    } catch (error) {
      const message = error instanceof Error ? error.message : String(error)
      answer = { kind: 'failure', id, message, code: systemErrorCode(error) }
    }
    // Calls from elsewhere are refused, and the page must not get their answers.
    if (caller.isMainPage) asker?.send(answer)
  }

  /** The page sends the file in a request, so that its bytes pass through here piece by piece. */
  function askForFile(caller: BridgeCaller, call: Call, place: number) {
    const address = server.once(async (request, response) => {
      await reply(caller, { ...call, args: call.args.with(place, incomingFile(request)) })
      finish(request, response)
    })
    outbox?.send({ kind: 'post', id: call.id, address })
  }

  page.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
    if (name !== PAGE_NAMES.binding) return
    const caller = { isMainPage: contexts.isMainPage(executionContextId) }
    const message: FromPage = JSON.parse(payload)
    if (message.kind === 'call') {
      if (message.file === null || !caller.isMainPage) void reply(caller, message)
      else askForFile(caller, message, message.file)
    } else if (caller.isMainPage) {
      if (message.kind === 'leave') onLeave(message.url)
      else if (message.kind === 'print') onPrint()
      else outbox = openOutbox(executionContextId)
    }
  })

  return {
    send: (channel: string, message: unknown) => outbox?.send({ kind: 'event', channel, message }),
    delivered: async () => outbox?.delivered(),
    handle: (channel: string, answer: AnswerCall) => void handlers.set(channel, answer),
  }
}

const incomingFile = (request: IncomingMessage): IncomingFile => ({
  size: Number(request.headers['content-length'] ?? 0),
  [Symbol.asyncIterator]: () => request[Symbol.asyncIterator](),
})

/**
 * Reads the rest of the file. Otherwise the page would see a broken connection instead of the
 * answer.
 */
function finish(request: IncomingMessage, response: ServerResponse) {
  if (!request.destroyed) request.resume()
  response.end()
}
