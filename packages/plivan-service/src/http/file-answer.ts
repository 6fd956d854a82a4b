import { createReadStream, statSync } from 'node:fs'
import { Readable } from 'node:stream'
import { refuse } from './refuse.ts'

/** Answers with a file, or with the requested range of it. */
export function fileAnswer(request: Request, path: string, mime: string) {
  const size = statSync(path, { throwIfNoEntry: false })?.size
  if (size === undefined) return refuse('NOT_FOUND', 'This file is not there any more.')

  const headers = { 'content-type': mime, 'accept-ranges': 'bytes' }
  const range = request.headers.get('range')
  const part = range ? readRange(range, size) : { start: 0, end: size - 1 }
  if (!part) {
    return new Response(null, {
      status: 416,
      headers: { ...headers, 'content-range': `bytes */${size}` },
    })
  }
  const { start, end } = part
  const bytes = size > 0 && request.method !== 'HEAD' ? createReadStream(path, part) : null
  return new Response(bytes && Readable.toWeb(bytes), {
    status: range ? 206 : 200,
    headers: {
      ...headers,
      'content-length': String(end - start + 1),
      ...(range && { 'content-range': `bytes ${start}-${end}/${size}` }),
    },
  })
}

/** Returns the bytes that a range header requests, or undefined if they are outside the file. */
export function readRange(range: string, size: number) {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (!from && !to) return undefined
  const start = from ? Number(from) : Math.max(size - Number(to), 0)
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start <= end ? { start, end } : undefined
}
