import { EventEmitter } from 'node:events'
import type { Readable, Writable } from 'node:stream'
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping.js'

type Commands = ProtocolMapping.Commands
type Events = ProtocolMapping.Events
type Params<Method extends keyof Commands> = Commands[Method]['paramsType'][0]
type Result<Method extends keyof Commands> = Commands[Method]['returnType']

/**
 * The browser's debugging protocol. A command with a `sessionId` goes to one page, a command
 * without one to the browser itself.
 */
export interface BrowserPipe {
  send<Method extends keyof Commands>(
    method: Method,
    params?: Params<Method>,
    sessionId?: string,
  ): Promise<Result<Method>>
  on<Name extends keyof Events>(
    name: Name,
    listener: (params: Events[Name][0], sessionId: string | undefined) => void,
  ): void
}

export function openBrowserPipe(input: Writable, output: Readable): BrowserPipe {
  const events = new EventEmitter()
  // Has one listener for each pending call, under the call's number.
  const answers = new EventEmitter()
  let count = 0
  let over = false

  function receive(text: string) {
    const message = JSON.parse(text)
    if (message.id === undefined) events.emit(message.method, message.params, message.sessionId)
    else answers.emit(String(message.id), message.error?.message, message.result)
  }

  function end() {
    over = true
    for (const id of answers.eventNames()) answers.emit(id, WINDOW_CLOSED)
  }

  output.on('data', createMessageSplitter(receive))
  output.on('close', end)
  output.on('error', end)
  input.on('error', end)

  return {
    send: (method, params, sessionId) =>
      new Promise((resolve, reject) => {
        if (over) {
          reject(new Error(`${method}: ${WINDOW_CLOSED}`))
          return
        }
        count += 1
        answers.once(String(count), (failure, result) => {
          if (failure) reject(new Error(`${method}: ${failure}`))
          else resolve(result)
        })
        input.write(`${JSON.stringify({ id: count, method, params, sessionId })}\0`)
      }),
    on(name, listener) {
      events.on(name, listener)
    },
  }
}

const WINDOW_CLOSED = 'the window is closed'

/**
 * Splits the browser's output into messages, which end with a zero byte. A piece may end anywhere,
 * even within a character.
 */
export function createMessageSplitter(onMessage: (text: string) => void) {
  let held: Buffer[] = []
  return (piece: Buffer) => {
    let start = 0
    for (let end = piece.indexOf(0); end !== -1; end = piece.indexOf(0, start)) {
      const message = Buffer.concat([...held, piece.subarray(start, end)])
      held = []
      start = end + 1
      onMessage(message.toString('utf8'))
    }
    if (start < piece.length) held.push(piece.subarray(start))
  }
}
