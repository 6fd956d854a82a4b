/** The features that a desktop offers to any program that shows one page in one window. */
export interface Desktop {
  userAgent: string
  /** Registers the function that answers the page's calls on a channel. */
  handle: (channel: string, answer: AnswerCall) => void
  /** Lets the page load. Until then the window stays empty, so that no call comes too early. */
  openPage: (page: PageOptions) => Promise<void>
  /** Sends a message to the page. Dropped when no page is listening. */
  send: (channel: string, message: unknown) => void
  /** Settles when the page has received everything that was sent to it. */
  delivered: () => Promise<void>
  /** Brings the window forward, also when it is minimised. */
  focus: () => Promise<void>
  /** Clears the pictures and answers that the window has cached on the disk. */
  clearCache: () => Promise<void>
  quit: () => Promise<void>
  /** Settles when the window has closed. Rejects with a plain sentence when it has crashed. */
  closed: Promise<void>
  /** Resolves to the index of the pressed button; the last one when the box was closed. */
  showMessageBox: (box: MessageBox) => Promise<number>
  createNotice: (notice: NoticeText) => Notice
  chooseSaveTarget: ChooseSaveTarget
  /** Asks for a folder in a dialog that opens at `startIn`. Null when the operator cancelled. */
  chooseFolder: (startIn: string) => Promise<string | null>
}

export interface DesktopOptions {
  /** Names the program to the system, in kebab-case. */
  id: string
  /** The program's name as the operator reads it. */
  name: string
  version: string
  /** The page's own host name; must end in ".localhost". */
  host: string
  /** The folder for all data that the window keeps between starts. */
  dataDir: string
  size: WindowSize
  /** Where the page comes from: a folder with an index.html, or a development server. */
  page: { folder: string } | { devServer: string }
  /**
   * Scripts that run in the window before the page: `page` in the page's own world, `layer` in an
   * isolated one.
   */
  scripts: { page: string; layer: string }
  /** Whether other programs may drive the window, for automated runs. */
  automated: boolean
  headless: boolean
}

export interface WindowSize {
  width: number
  height: number
  minWidth: number
  minHeight: number
}

export interface PageOptions {
  /** Passed to the page's script when it starts. */
  info: unknown
  /** Serves the pictures and videos whose addresses begin with `prefix`. */
  media: { prefix: string; handle: (request: MediaRequest) => Promise<MediaAnswer> }
  /** Public hosts whose requests are redirected to another server. */
  hosts: HostRoute[]
  menu: Menu[]
  developerTools: boolean
  /** Called after a link, a script or a navigation was stopped from leaving the page. */
  onLeave: (url: string) => void
  /** Called when the page is loaded or reloaded. */
  onNavigation: () => void
  /** Receives what the page prints instead of opening the browser's dialog. For automated runs. */
  onPrint?: ((pdf: Uint8Array) => void) | undefined
}

/** Any page of the browser may try to call; only the window's own page is `isMainPage`. */
export interface BridgeCaller {
  isMainPage: boolean
}

/** Bytes that the page sends arrive as an `IncomingFile` among the arguments. */
export type AnswerCall = (caller: BridgeCaller, args: unknown[]) => Promise<unknown>

/** A file that is arriving from the page. Its bytes can be read once. */
export interface IncomingFile extends AsyncIterable<Uint8Array> {
  size: number
}

export interface MediaRequest {
  url: string
  method: string
  headers: Record<string, string>
  /** Aborted when the page no longer wants the answer. */
  signal: AbortSignal
}

export interface MediaAnswer {
  status: number
  statusText: string
  headers: Record<string, string>
  body: AsyncIterable<Uint8Array> | null
}

interface HostRoute {
  /** Such as "https://media.example". */
  origin: string
  target: string
}

export interface Menu {
  label: string
  items: MenuItem[]
}

export type MenuItem =
  | { kind: 'separator' }
  | { kind: 'standard'; action: StandardAction }
  | { kind: 'own'; label: string; run: () => void }

/** Actions whose label, shortcut and effect the platform defines. */
export type StandardAction =
  | 'about'
  | 'services'
  | 'hide'
  | 'hide-others'
  | 'show-all'
  | 'quit'
  | 'undo'
  | 'redo'
  | 'cut'
  | 'copy'
  | 'paste'
  | 'paste-and-match-style'
  | 'delete'
  | 'select-all'
  | 'reload'
  | 'force-reload'
  | 'developer-tools'
  | 'actual-size'
  | 'zoom-in'
  | 'zoom-out'
  | 'full-screen'
  | 'minimize'
  | 'zoom'
  | 'close'
  | 'bring-all-to-front'

export interface MessageBox {
  kind: 'info' | 'warning'
  message: string
  detail: string
  /** The first is the default. */
  buttons: string[]
}

export interface NoticeText {
  title: string
  body: string
}

/** A silent notice of the operating system. */
export interface Notice {
  show(): void
  close(): void
  on(event: 'click' | 'close' | 'failed', listener: () => void): void
}

/** Encryption whose key the operating system keeps for the signed-in operator. */
export interface StringEncryption {
  isAvailable(): boolean
  encrypt(text: string): Uint8Array
  /** Throws for bytes that `encrypt` did not produce. */
  decrypt(bytes: Uint8Array): string
}

/** Where to save one file, chosen by the operator or set by an automated run. */
export interface SaveTarget {
  /** The file's absolute path. */
  path: string
  /**
   * Writes the whole body. An older file of that name is replaced only once the new one is
   * complete. When the body fails, this fails too and leaves nothing behind.
   */
  write(body: AsyncIterable<Uint8Array>): Promise<void>
  /** Releases the target without writing anything. */
  discard(): Promise<void>
}

/** Asks where to save a file, with a suggested absolute path. Null when the operator cancelled. */
export type ChooseSaveTarget = (suggestedPath: string) => Promise<SaveTarget | null>
