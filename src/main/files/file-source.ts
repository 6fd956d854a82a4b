import type { IncomingFile } from '../../runtime/runtime.ts'

/** A file that the page sends, either complete or still arriving. */
export type FileSource = Uint8Array | IncomingFile

export const isFileSource = (file: unknown): file is FileSource =>
  file instanceof Uint8Array ||
  (typeof file === 'object' && file !== null && Symbol.asyncIterator in file && 'size' in file)

export const piecesOf = (file: FileSource) => (file instanceof Uint8Array ? [file] : file)
