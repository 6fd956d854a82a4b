import type {
  PlivanBridge,
  PlivanResponse,
  PlivanSessionState,
  RelayMessage,
} from '@plivan/contract/bridge.ts'
import { createDesktopTransport } from '../core/transport/desktop-transport.ts'
import { configureTransport } from '../core/transport/transport.ts'

/** Answers a request. `request` is its method and path, such as "GET /api/session". */
type Server = (
  request: string,
  body: unknown,
  headers: Readonly<Record<string, string>>,
) => PlivanResponse | Promise<PlivanResponse>

export const answer = (body: unknown, status = 200): PlivanResponse => ({
  status,
  headers: {},
  // The bridge passes copies, never the sender's own objects.
  body: structuredClone(body),
})

export const refusal = (status: number, code: string, message = 'Refused') =>
  answer({ error: { code, message } }, status)

const SIGNED_IN: PlivanSessionState = {
  status: 'signed-in',
  signedIn: true,
  persistent: true,
  error: null,
}
const refused = {
  ok: false,
  error: { code: 'VALIDATION', status: 400, message: 'Refused', details: {} },
} as const

/** The desktop's bridge as the page sees it, with the test's own server behind it. */
export function standInBridge(serve: Server, more: Partial<PlivanBridge> = {}) {
  const streams: { cursor: number; send: (message: RelayMessage) => void; closed: boolean }[] = []
  const bridge: PlivanBridge = {
    app: {
      isPackaged: false,
      platform: 'linux',
      version: '1.2.3',
      serverUrl: 'https://server.example/',
    },
    auth: {
      signIn: async () => SIGNED_IN,
      cancel: async () => {},
      signOut: async () => {},
      email: {
        start: async ({ email }) => ({ ok: true, value: { email, expiresAt: '' } }),
        status: async () => refused,
        complete: async () => refused,
        cancel: async () => {},
        login: async () => refused,
      },
    },
    session: { get: async () => SIGNED_IN, onChange: () => () => {} },
    request: async (path, init) =>
      serve(`${init?.method} ${path}`, init?.body, init?.headers ?? {}),
    upload: async () => answer({}),
    download: async () => ({ canceled: false, path: null }),
    downloadBytes: async () => new Uint8Array(),
    folders: { choose: async () => null, create: async () => '/folder', write: async () => {} },
    activity: {
      subscribe(cursor, send) {
        const stream = { cursor, send, closed: false }
        streams.push(stream)
        return () => {
          stream.closed = true
        }
      },
    },
    openExternal: async () => {},
    notifications: { show: async () => {}, onOpen: () => () => {} },
    ...more,
  }
  return { bridge, streams }
}

/** Connects the page to the test's own server. Returns the event streams that the page opens. */
export function installServer(serve: Server, more?: Partial<PlivanBridge>) {
  const { bridge, streams } = standInBridge(serve, more)
  configureTransport(createDesktopTransport(bridge))
  return streams
}
