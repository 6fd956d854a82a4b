/** The messages between the window's scripts and the main process. Uses neither's platform. */

/** Passed to the script in the page's world when it starts. */
export interface PageSetup {
  /** The name of the function that sends text to the main process. */
  binding: string
  /** The global name under which the script stores its receiver for the main process. */
  receiver: string
  media: { prefix: string; path: string }
  /** Whether printing writes a file, since an automated run cannot answer the browser's dialog. */
  printsToFile: boolean
  info: unknown
}

/** Passed to the script in the layer's world, which the page cannot reach. */
export interface LayerSetup {
  binding: string
  menu: DrawnMenu[]
  developerTools: boolean
}

export interface DrawnMenu {
  label: string
  /** Null stands for a separator. */
  items: (DrawnItem | null)[]
}

export interface DrawnItem {
  id: number
  label: string
  keys: string
  isShortcut: boolean
}

export type FromPage =
  | { kind: 'ready' }
  | { kind: 'leave'; url: string }
  | { kind: 'print' }
  /** A file is sent separately; `file` is its index in `args`. */
  | { kind: 'call'; id: number; channel: string; args: unknown[]; file: number | null }

export type ToPage =
  | { kind: 'answer'; id: number; value: unknown }
  /** The `code` is the error's own, if it has one. */
  | { kind: 'failure'; id: number; message: string; code?: string | undefined }
  /** The answer is bytes, or too long for a message, and has to be fetched from `address`. */
  | { kind: 'fetch'; id: number; address: string; form: 'json' | 'bytes' }
  /** The call's file has to be posted to `address`. */
  | { kind: 'post'; id: number; address: string }
  | { kind: 'event'; channel: string; message: unknown }

export type FromLayer =
  | { kind: 'leave'; url: string }
  | { kind: 'menu'; id: number }
  | { kind: 'resized' }
  | { kind: 'notice'; id: number; event: 'click' | 'close' | 'failed' }
