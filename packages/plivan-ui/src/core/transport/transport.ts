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
  /** True if the operator closed the save dialog. */
  cancelled: boolean
}

export interface SignInResult {
  /** True if the sign-in created the account. */
  created: boolean
}

/** The page reaches the server, the disk and the operating system only through this. */
export interface PlivanTransport {
  readonly kind: 'desktop' | 'web'
  /** The page where a demo service shows its emails instead of sending them. */
  readonly mailPage?: string
  request: (path: string, init?: CallInit) => Promise<unknown>
  upload: (file: File, onProgress?: (percent: number) => void) => Promise<unknown>
  /** Returns the URL at which the page can load a server file. */
  fileUrl: (path: string) => string
  /** Saves a server file. Aborting the signal cancels the download and leaves no partial file. */
  download: (path: string, filename: string, signal?: AbortSignal) => Promise<DownloadResult>
  /** Posts the form and saves the file that the server builds, such as an archive. */
  downloadPost: (
    path: string,
    filename: string,
    form: { ticket: string },
    signal?: AbortSignal,
  ) => Promise<DownloadResult>
  fetchBytes: (path: string, signal?: AbortSignal) => Promise<Uint8Array>
  readonly folders: {
    /** Null if the operator chose none. */
    choose: () => Promise<string | null>
    /** Creates the folder in Downloads if `place` is null. */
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
    /** Listens for clicks on a notification; `route` is the address to open. */
    onOpen: (listener: (route: string) => void) => () => void
  }
  /** Opens an address in the system browser. Throws if no browser opened. */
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
  /** Finishes the sign-in. No code is needed after the operator has opened the link in the email. */
  complete: (input: { code?: string | null }) => Promise<SignInResult>
  login: (input: { email: string; password: string }) => Promise<SignInResult>
  /** Asks the server what kind of account the email address has. */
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

/** Returns the URL at which the page can load a server file, such as a picture. */
export const mediaUrl = (path: string) => getTransport().fileUrl(path)

export const hasTransport = () => installed !== undefined

export function getTransport() {
  if (installed) return installed
  throw new Error('Plivan transport is not configured: call configureTransport() first')
}
