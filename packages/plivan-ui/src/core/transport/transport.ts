import type { EmailStarted, PlivanSystemNotification } from '@plivan/contract/bridge.ts'
import type { PlivanEvent } from '@plivan/contract/events.ts'

export interface CallInit {
  method?: string
  body?: unknown
  headers?: Record<string, string>
  signal?: AbortSignal
}

export type StreamStatus = 'connecting' | 'open' | 'resync' | 'closed' | 'session-ended'

export interface DownloadResult {
  /** The operator closed the save dialog. */
  cancelled: boolean
}

export interface SignInResult {
  /** The sign-in made the account. */
  created: boolean
}

/** The page's one way to the server, the disk and the operating system. */
export interface PlivanTransport {
  readonly kind: 'desktop' | 'web'
  request: (path: string, init?: CallInit) => Promise<unknown>
  upload: (file: File, onProgress?: (percent: number) => void) => Promise<unknown>
  /** The address at which the page can show a file of the server. */
  fileUrl: (path: string) => string
  download: (path: string, filename: string) => Promise<DownloadResult>
  /** For a file that the server builds from what is posted. */
  downloadPost: (
    path: string,
    filename: string,
    form: { ticket: string },
  ) => Promise<DownloadResult>
  fetchBytes: (path: string, signal?: AbortSignal) => Promise<Uint8Array>
  readonly folders: {
    /** Null when the operator chose none. */
    choose: () => Promise<string | null>
    /** Without a place the folder is made among the downloads. */
    create: (name: string, place: string | null) => Promise<string>
    write: (folder: string, relativePath: string, bytes: Uint8Array) => Promise<void>
  }
  /** Reports events after the cursor until the returned function is called. */
  subscribe: (
    cursor: number,
    onEvent: (event: PlivanEvent) => void,
    onStatus: (status: StreamStatus) => void,
  ) => () => void
  readonly notifications: {
    permission: () => NotificationPermission
    requestPermission: () => Promise<NotificationPermission>
    show: (notification: PlivanSystemNotification) => Promise<void>
    /** Hears the address that a clicked notice leads to. */
    onOpen: (listener: (route: string) => void) => () => void
  }
  /** Opens an address in the system browser; fails when none opened. */
  openExternal: (url: string) => Promise<void>
  readonly emailSignIn: EmailSignIn
  signIn: () => Promise<SignInResult>
  cancelSignIn: () => Promise<void>
  signOut: () => Promise<void>
}

export interface EmailSignIn {
  start: (input: { email: string; name?: string; password?: string }) => Promise<EmailStarted>
  status: () => Promise<{ linkOpened: boolean }>
  /** Without a code it finishes a sign-in whose link was opened. */
  complete: (input: { code?: string | null }) => Promise<SignInResult>
  login: (input: { email: string; password: string }) => Promise<SignInResult>
  /** What the server knows of the address before anybody signs in. */
  kind: (email: string) => Promise<unknown>
  forgot: (input: { email: string }) => Promise<{ sent: boolean; inBrowser: boolean }>
  reset: (input: { token: string; password: string }) => Promise<SignInResult>
  cancel: () => Promise<void>
}

let installed: PlivanTransport | undefined

export function configureTransport(transport: PlivanTransport) {
  installed = transport
}

/** The address at which the page shows a file of the server, such as a picture. */
export const mediaUrl = (path: string) => getTransport().fileUrl(path)

export const hasTransport = () => installed !== undefined

export function getTransport() {
  if (installed) return installed
  throw new Error('Plivan transport is not configured: call configureTransport() first')
}
