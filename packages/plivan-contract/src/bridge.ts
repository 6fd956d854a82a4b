/** The channels over which the page and the main process talk. Neither side uses any other. */
export const PLIVAN_CHANNELS = {
  appInfo: 'plivan:app-info',
  authSignIn: 'plivan:auth:sign-in',
  authCancel: 'plivan:auth:cancel',
  authSignOut: 'plivan:auth:sign-out',
  authEmailStart: 'plivan:auth:email:start',
  authEmailStatus: 'plivan:auth:email:status',
  authEmailComplete: 'plivan:auth:email:complete',
  authEmailCancel: 'plivan:auth:email:cancel',
  authEmailLogin: 'plivan:auth:email:login',
  sessionGet: 'plivan:session:get',
  sessionChanged: 'plivan:session:changed',
  request: 'plivan:request',
  upload: 'plivan:upload',
  download: 'plivan:download',
  downloadCancel: 'plivan:download:cancel',
  downloadBytes: 'plivan:download:bytes',
  folderChoose: 'plivan:folder:choose',
  folderCreate: 'plivan:folder:create',
  folderWrite: 'plivan:folder:write',
  activitySubscribe: 'plivan:activity:subscribe',
  activityUnsubscribe: 'plivan:activity:unsubscribe',
  activityEvent: 'plivan:activity:event',
  openExternal: 'plivan:open-external',
  notify: 'plivan:notify',
  notificationOpened: 'plivan:notification:opened',
} as const

/**
 * Disk errors that would make every further file of an export fail as well. Only an error's message
 * reaches the page, which recognises these errors by their text and stops the export.
 */
export const DISK_CLOSED = {
  full: 'There is not enough free space.',
  protected: 'You may not write there.',
  gone: 'The folder is not there any more.',
} as const

type Bridge = PlivanBridge
type Email = Bridge['auth']['email']

/** The calls that the page can make on each channel, and their results. */
export interface ChannelCalls {
  [PLIVAN_CHANNELS.authSignIn]: Bridge['auth']['signIn']
  [PLIVAN_CHANNELS.authCancel]: Bridge['auth']['cancel']
  [PLIVAN_CHANNELS.authSignOut]: Bridge['auth']['signOut']
  [PLIVAN_CHANNELS.authEmailStart]: Email['start']
  [PLIVAN_CHANNELS.authEmailStatus]: Email['status']
  [PLIVAN_CHANNELS.authEmailComplete]: Email['complete']
  [PLIVAN_CHANNELS.authEmailCancel]: Email['cancel']
  [PLIVAN_CHANNELS.authEmailLogin]: Email['login']
  [PLIVAN_CHANNELS.sessionGet]: Bridge['session']['get']
  [PLIVAN_CHANNELS.request]: Bridge['request']
  [PLIVAN_CHANNELS.upload]: Bridge['upload']
  /** The page chooses the `id` and can cancel the download with it. */
  [PLIVAN_CHANNELS.download]: (
    path: string,
    suggestedName: string,
    form: DownloadForm | undefined,
    id: string,
  ) => Promise<DownloadOutcome>
  [PLIVAN_CHANNELS.downloadCancel]: (id: string) => Promise<void>
  [PLIVAN_CHANNELS.downloadBytes]: Bridge['downloadBytes']
  [PLIVAN_CHANNELS.folderChoose]: Bridge['folders']['choose']
  [PLIVAN_CHANNELS.folderCreate]: Bridge['folders']['create']
  [PLIVAN_CHANNELS.folderWrite]: Bridge['folders']['write']
  [PLIVAN_CHANNELS.activitySubscribe]: (id: string, cursor: number) => Promise<string>
  [PLIVAN_CHANNELS.activityUnsubscribe]: (id: string) => Promise<void>
  [PLIVAN_CHANNELS.openExternal]: Bridge['openExternal']
  [PLIVAN_CHANNELS.notify]: Bridge['notifications']['show']
}

export type ChannelAnswer<Channel extends keyof ChannelCalls> = Awaited<
  ReturnType<ChannelCalls[Channel]>
>

/** Messages that the main process pushes to the page. */
export interface ChannelMessages {
  [PLIVAN_CHANNELS.sessionChanged]: PlivanSessionState
  [PLIVAN_CHANNELS.activityEvent]: RelayEnvelope
  /** The route that a clicked notification opens. */
  [PLIVAN_CHANNELS.notificationOpened]: string
}

export interface AppInfo {
  isPackaged: boolean
  /** The name that the runtime uses, such as "darwin" on macOS. */
  platform: string
  version: string
  serverUrl: string
  /** The page on which a demo service shows the emails that it does not send. */
  mailPage?: string
  /** Unreleased features that are open in this run. None in a packaged application. */
  openFeatures?: readonly string[]
  /** Features that show sample data in this run, or "all". None in a packaged application. */
  demoFeatures?: readonly string[]
}

export interface SessionUser {
  id: string
  email: string
  name: string
  avatar: string | null
}

export interface PlivanSessionState {
  status: 'signing-in' | 'signed-in' | 'error' | 'signed-out'
  signedIn: boolean
  /** False when the token lives in memory only and ends with the application. */
  persistent: boolean
  error: string | null
  /** Missing after a restart, when only the server knows who is signed in. */
  user?: SessionUser
  /** The sign-in created the account. Set only together with `user`. */
  created?: true
  /** While a sign-in runs in the browser: the address of its page. */
  signInPage?: string
}

export interface PlivanRequestInit {
  method?: string
  headers?: Record<string, string>
  body?: unknown
}

/**
 * The `code` of a failed request that never left this computer, so that it has certainly changed
 * nothing. After any other failure a change may have been made.
 */
export const NOT_SENT = 'NOT_SENT'

/**
 * Any HTTP status counts as an answer. A request only fails if it is refused, times out or has no
 * connection.
 */
export interface PlivanResponse {
  status: number
  headers: Record<string, string>
  body: unknown
}

export interface EmailSignInRefusal {
  code: string
  status: number
  message: string
  details: Record<string, unknown>
}

export type EmailSignInAnswer<Value> =
  | { ok: true; value: Value }
  | { ok: false; error: EmailSignInRefusal }

export interface EmailStartInput {
  email: string
  name?: string | null
  password?: string | null
}

export interface EmailStarted {
  email: string
  expiresAt: string
}

export interface EmailSignedIn {
  user: SessionUser
  created: boolean
}

/** Messages that the relay sends to the page for a stream subscription. */
export type RelayMessage =
  | { kind: 'open' }
  | { kind: 'message'; id: string | null; event: string; data: string }
  /** If `retryInMs` is null, the subscription has ended permanently. */
  | { kind: 'closed'; reason: string; retryInMs: number | null }
  | { kind: 'session-ended' }

export interface RelayEnvelope {
  subscriptionId: string
  message: RelayMessage
}

export interface PlivanSystemNotification {
  title: string
  body: string
  /** An address inside the application, such as "/library". */
  route: string
  /** Only one notification of each tag is shown at a time. */
  tag?: string
}

export interface DownloadOutcome {
  canceled: boolean
  path: string | null
}

/** The form that a download posts if the server first has to build the file, such as an archive. */
export interface DownloadForm {
  ticket: string
}

type Unsubscribe = () => void

/** The only object that the bridge script exposes to the page, as `plivan`. */
export interface PlivanBridge {
  readonly app: AppInfo
  readonly auth: {
    signIn(): Promise<PlivanSessionState>
    cancel(): Promise<void>
    signOut(): Promise<void>
    readonly email: {
      start(input: EmailStartInput): Promise<EmailSignInAnswer<EmailStarted>>
      status(): Promise<EmailSignInAnswer<{ linkOpened: boolean }>>
      complete(input: { code?: string | null }): Promise<EmailSignInAnswer<EmailSignedIn>>
      cancel(): Promise<void>
      login(input: { email: string; password: string }): Promise<EmailSignInAnswer<EmailSignedIn>>
    }
  }
  readonly session: {
    get(): Promise<PlivanSessionState>
    onChange(listener: (state: PlivanSessionState) => void): Unsubscribe
  }
  request(path: string, init?: PlivanRequestInit): Promise<PlivanResponse>
  upload(file: Blob | Uint8Array, name: string, mime: string): Promise<PlivanResponse>
  /** Aborting the signal cancels the download and leaves no file behind. */
  download(
    path: string,
    suggestedName: string,
    form?: DownloadForm,
    signal?: AbortSignal,
  ): Promise<DownloadOutcome>
  downloadBytes(path: string): Promise<Uint8Array>
  readonly folders: {
    choose(): Promise<string | null>
    create(name: string, place?: string): Promise<string>
    write(folder: string, relativePath: string, bytes: Uint8Array): Promise<void>
  }
  readonly activity: {
    subscribe(cursor: number, listener: (message: RelayMessage) => void): Unsubscribe
  }
  openExternal(url: string): Promise<void>
  readonly notifications: {
    show(notification: PlivanSystemNotification): Promise<void>
    onOpen(listener: (route: string) => void): Unsubscribe
  }
}
