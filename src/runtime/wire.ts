/** What the window's scripts and the main process say to each other. Knows neither's platform. */

/** Handed to the script in the page's world as it starts. */
export interface PageSetup {
  /** The function that carries texts to the main process. */
  binding: string
  /** Where the script leaves its receiver for the main process to take. */
  receiver: string
  media: { prefix: string; path: string }
  /** Printing ends in a file, because nobody is there to answer the browser's dialog. */
  printsToFile: boolean
  info: unknown
}

/** Handed to the script in the layer's world, which the page cannot reach. */
export interface LayerSetup {
  binding: string
  menu: DrawnMenu[]
  developerTools: boolean
}

export interface DrawnMenu {
  label: string
  /** Null draws a line. */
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
  /** A file travels outside the text; `file` is its place among the arguments. */
  | { kind: 'call'; id: number; channel: string; args: unknown[]; file: number | null }

export type ToPage =
  | { kind: 'answer'; id: number; value: unknown }
  /** The `code` is the error's own, if it has one. */
  | { kind: 'failure'; id: number; message: string; code?: string | undefined }
  /** The answer is bytes or too long for a message, and waits at an address. */
  | { kind: 'fetch'; id: number; address: string; form: 'json' | 'bytes' }
  /** The main process waits for the call's file. */
  | { kind: 'post'; id: number; address: string }
  | { kind: 'event'; channel: string; message: unknown }

export type FromLayer =
  | { kind: 'leave'; url: string }
  | { kind: 'menu'; id: number }
  | { kind: 'resized' }
  | { kind: 'notice'; id: number; event: 'click' | 'close' | 'failed' }
