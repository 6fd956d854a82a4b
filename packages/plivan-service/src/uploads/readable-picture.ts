import { open } from 'node:fs/promises'

/** The first bytes of the picture files that a browser can show. An SVG drawing is text. */
const BEGINNINGS = [/^\xff\xd8\xff/, /^\x89PNG/, /^GIF8/, /^RIFF....WEBP/s, /^....ftypavif/s, /^BM/]
const DRAWING = /^(?:\xef\xbb\xbf)?\s*<(?:\?xml|!--|!doctype svg|svg)/i
const HEAD_BYTES = 64

/**
 * Whether the content of a file is a picture that a page can show. Some phones save pictures in
 * other formats.
 */
export async function isReadablePicture(path: string) {
  const file = await open(path)
  try {
    const { buffer } = await file.read(Buffer.alloc(HEAD_BYTES), 0, HEAD_BYTES, 0)
    const head = buffer.toString('latin1')
    return DRAWING.test(head) || BEGINNINGS.some((beginning) => beginning.test(head))
  } finally {
    await file.close()
  }
}

/** Whether the sender calls a file a picture, by its type or its name. */
export const claimsPicture = ({ name, mime }: { name: string; mime: string }) =>
  mime.startsWith('image/') || /\.hei[cf]$/i.test(name)
