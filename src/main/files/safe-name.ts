import { parse } from 'node:path'
import { isDeviceName, withoutDeviceName } from '@plivan/contract/device-names.ts'

/** Characters that some file systems refuse, or that change the order in which a name is shown. */
const UNSAFE = /[<>:"/\\|?*\p{Cc}\u202a-\u202e\u2066-\u2069]/gu
/** File systems allow 255; the rest leaves room for the number of a copy. */
const NAME_MAX_BYTES = 200

/** Turns any suggestion into one plain file name. Its extension is kept. */
export const safeFileName = (name: unknown) => safeName(name, 'download')
export const safeFolderName = (name: unknown) => safeName(name, 'Zorvel Marketing')

function safeName(name: unknown, fallback: string) {
  const text = typeof name === 'string' ? name.replace(UNSAFE, ' ').replace(/\s+/g, ' ') : ''
  const { name: stem, ext } = parse(trimEnds(text))
  const ending = cutToBytes(ext, NAME_MAX_BYTES / 4)
  const plain = trimEnds(cutToBytes(stem, NAME_MAX_BYTES - Buffer.byteLength(ending)) + ending)
  return withoutDeviceName(plain) || fallback
}

/** Windows drops trailing dots and spaces, and a leading dot would hide the file. */
const trimEnds = (name: string) => name.replace(/^[\s.]+|[\s.]+$/g, '')

const cutToBytes = (text: string, max: number) =>
  Buffer.from(text)
    .subarray(0, max)
    .toString()
    .replace(/\ufffd+$/, '')

/**
 * Whether the path is relative, stays inside its folder and has only names that every file system
 * accepts.
 */
export const isRelativeFilePath = (path: unknown): path is string =>
  typeof path === 'string' && path.split('/').every(isPlainName)

const isPlainName = (name: string) =>
  name !== '' &&
  name.search(UNSAFE) < 0 &&
  !/[\s.]$/.test(name) &&
  !isDeviceName(name) &&
  Buffer.byteLength(name) <= 255
