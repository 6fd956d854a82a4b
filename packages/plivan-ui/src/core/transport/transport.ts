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
  /** The sign-in created the account. */
  created: boolean
}

/** The page reaches the server, the disk and the operating system only through this. */
export interface PlivanTransport {
  readonly kind: 'desktop' | 'web'
  /** The page on which a demo service shows the mails that it does not send. */
  readonly mailPage?: string
  request: (path: string, init?: CallInit) => Promise<unknown>
  upload: (file: File, onProgress?: (percent: number) => void) => Promise<unknown>
  /** The address under which the page can show a file of the server. */
  fileUrl: (path: string) => string
  /** Saves a file of the server. The signal cancels it, and no partial file stays. */
  download: (path: string, filename: string, signal?: AbortSignal) => Promise<DownloadResult>
  /** Saves a file that the server builds for the posted form, such as an archive. */
  downloadPost: (
    path: string,
    filename: string,
    form: { ticket: string },
    signal?: AbortSignal,
  ) => Promise<DownloadResult>
  fetchBytes: (path: string, signal?: AbortSignal) => Promise<Uint8Array>
  readonly folders: {
    /** Null when the operator chose none. */
    choose: () => Promise<string | null>
    /** Makes the folder in the Downloads folder when `place` is null. */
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
    /** Listens for clicks on a notice; `route` is the address that it leads to. */
    onOpen: (listener: (route: string) => void) => () => void
  }
  /** Opens an address in the system browser. Fails when no browser opened. */
  openExternal: (url: string) => Promise<void>
  readonly emailSignIn: EmailSignIn
  /** Passes the address of the sign-in page to `onPage`. */
  signIn: (onPage: (url: string) => void) => Promise<SignInResult>
  cancelSignIn: () => Promise<void>
  signOut: () => Promise<void>
}

export interface EmailSignIn {
  start: (input: { email: string; name?: string; password?: string }) => Promise<EmailStarted>
  status: () => Promise<{ linkOpened: boolean }>
  /** Finishes the sign-in. It needs no code after the operator has opened the mailed link. */
  complete: (input: { code?: string | null }) => Promise<SignInResult>
  login: (input: { email: string; password: string }) => Promise<SignInResult>
  /** Asks what kind of account the address has. */
  kind: (email: string) => Promise<unknown>
  /**
   * When no email is sent, the operator sets the new password on `page`, which may already be open
   * in the browser.
   */
  forgot: (input: {
    email: string
  }) => Promise<{ sent: true } | { sent: false; inBrowser: boolean; page: string }>
  reset: (input: { token: string; password: string }) => Promise<SignInResult>
  cancel: () => Promise<void>
}

let installed: PlivanTransport | undefined

export function configureTransport(transport: PlivanTransport) {
  installed = transport
}

/** The address under which the page shows a file of the server, such as a picture. */
export const mediaUrl = (path: string) => getTransport().fileUrl(path)

export const hasTransport = () => installed !== undefined

export function getTransport() {
  if (installed) return installed
  throw new Error('Plivan transport is not configured: call configureTransport() first')
}
