import type { ChannelAnswer, ChannelCalls, ChannelMessages } from '@plivan/contract/bridge.ts'
import type { FromPage, PageSetup, ToPage } from '../../runtime/wire.ts'

/** Unchecked, like the result of `Response.json()`: the contract says what each channel carries. */
type Answer = ReturnType<Response['json']>
type Listener = (message: Awaited<Answer>) => void

export interface MainLink {
  /** Calls the main process. At most one argument may be a file or bytes. */
  call: <Channel extends keyof ChannelCalls>(
    channel: Channel,
    ...args: Parameters<ChannelCalls[Channel]>
  ) => Promise<ChannelAnswer<Channel>>
  on: <Channel extends keyof ChannelMessages>(
    channel: Channel,
    listener: (message: ChannelMessages[Channel]) => void,
  ) => void
}

/** Shown when a file was moved, deleted or changed after the operator chose it. */
const FILE_UNREADABLE = 'The file could not be read. Choose it again.'

interface WaitingCall {
  file: Blob | Uint8Array<ArrayBuffer> | null
  resolve: (value: unknown) => void
  reject: (error: Error) => void
}

/**
 * The page's end of the connection to the main process. Copies the globals that it needs before the
 * page can change them.
 */
export function connectToMain({ binding, receiver }: Pick<PageSetup, 'binding' | 'receiver'>) {
  const carry: unknown = Reflect.get(globalThis, binding)
  Reflect.deleteProperty(globalThis, binding)
  if (typeof carry !== 'function') return null

  const { fetch, Promise } = globalThis
  const { parse, stringify } = JSON
  const decoder = new TextDecoder()
  const waiting = new Map<number, WaitingCall>()
  const listeners = new Map<string, Listener>()
  let count = 0

  const send = (message: FromPage) => void carry(stringify(message))

  function settle(id: number) {
    const call = waiting.get(id)
    waiting.delete(id)
    return call
  }

  async function read(address: string, form: 'json' | 'bytes') {
    const bytes = await (await fetch(address)).arrayBuffer()
    // `Response.json()` would block the window for twice as long.
    return form === 'bytes' ? new Uint8Array(bytes) : parse(decoder.decode(bytes))
  }

  function receive(message: ToPage) {
    switch (message.kind) {
      case 'answer':
        settle(message.id)?.resolve(message.value)
        break
      case 'failure':
        settle(message.id)?.reject(
          Object.assign(new Error(message.message), { code: message.code }),
        )
        break
      case 'fetch': {
        const call = settle(message.id)
        if (call) read(message.address, message.form).then(call.resolve, call.reject)
        break
      }
      case 'post': {
        const { id, address } = message
        // The answer comes in a separate message; this request fails only when the file cannot be
        // read.
        fetch(address, { method: 'POST', body: waiting.get(id)?.file }).catch(() =>
          settle(id)?.reject(new Error(FILE_UNREADABLE)),
        )
        break
      }
      case 'event':
        listeners.get(message.channel)?.(message.message)
    }
  }

  /** A failing listener must not keep the others from getting their messages. */
  function receiveAll(messages: ToPage[]) {
    for (const message of messages) {
      try {
        receive(message)
      } catch (error) {
        reportError(error)
      }
    }
  }

  return {
    call(channel: string, ...args: unknown[]): Answer {
      count += 1
      const id = count
      // Drops trailing undefined arguments, which JSON would turn into null.
      const given = args.slice(0, args.findLastIndex((arg) => arg !== undefined) + 1)
      const at = args.findIndex(isFile)
      const file = args.find(isFile) ?? null
      return new Promise((resolve, reject) => {
        waiting.set(id, { file, resolve, reject })
        send({
          kind: 'call',
          id,
          channel,
          args: given.map((arg) => (arg === file ? null : arg)),
          file: file && at,
        })
      })
    },
    on: (channel: string, listener: Listener) => void listeners.set(channel, listener),
    leave: (url: string) => send({ kind: 'leave', url }),
    print: () => send({ kind: 'print' }),
    /** Tells the main process that it may send messages. */
    ready() {
      Object.defineProperty(globalThis, receiver, { value: receiveAll, configurable: true })
      send({ kind: 'ready' })
    },
  }
}

const isFile = (value: unknown): value is Blob | Uint8Array<ArrayBuffer> =>
  value instanceof Blob || value instanceof Uint8Array
