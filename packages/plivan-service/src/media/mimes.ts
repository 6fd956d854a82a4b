import { extname } from 'node:path'

/** File types that a browser may show. Files of any other type can only be downloaded. */
const MIMES: Record<string, string> = {
  '.gif': 'image/gif',
  '.jpg': 'image/jpeg',
  '.m4a': 'audio/mp4',
  '.mov': 'video/quicktime',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain',
  '.wav': 'audio/wav',
  '.webm': 'video/webm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
}

export const mimeOf = (file: string) => MIMES[extname(file)] ?? 'application/octet-stream'

/** Returns the file extension for a media type, or an empty string for an unknown one. */
export const extensionOf = (mime: string) =>
  Object.keys(MIMES).find((extension) => MIMES[extension] === mime) ?? ''
