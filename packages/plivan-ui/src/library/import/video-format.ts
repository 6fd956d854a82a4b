/** What MP4 and MOV files call the formats that not every computer can show. */
const FORMATS: [pattern: RegExp, name: string][] = [
  [/hvc1|hev1|dvh1|dvhe/, 'HEVC'],
  [/ap[co][a-z]|ap4[hx]/, 'ProRes'],
  [/av01/, 'AV1'],
  [/vp09/, 'VP9'],
  [/mp4v/, 'MPEG-4 Part 2'],
]
/** Nothing else of a file is read, however large it is. */
const INDEX_MAX_BYTES = 16 * 1024 * 1024
const HEAD_BYTES = 16

/** The format of the pictures in an MP4 or MOV file, if it is one that may be missing here. */
export async function videoFormatOf(file: Blob) {
  const index = await indexOf(file)
  // Each track names its format right after the head of its descriptions.
  const described = index
    .split('stsd')
    .slice(1)
    .map((track) => track.slice(12, 16))
  return FORMATS.find(([pattern]) => described.some((name) => pattern.test(name)))?.[1]
}

/** The part of a file that tells what is in it, which may stand at its end. */
async function indexOf(file: Blob) {
  let at = 0
  while (at + HEAD_BYTES <= file.size) {
    const head = new DataView(await file.slice(at, at + HEAD_BYTES).arrayBuffer())
    const short = head.getUint32(0)
    // 1 announces a longer number, and 0 means the rest of the file.
    const size = short === 1 ? Number(head.getBigUint64(8)) : short || file.size - at
    const name = String.fromCharCode(...new Uint8Array(head.buffer, 4, 4))
    if (name === 'moov') {
      const bytes = await file.slice(at, at + Math.min(size, INDEX_MAX_BYTES)).arrayBuffer()
      return new TextDecoder('latin1').decode(bytes)
    }
    if (size < 8) break
    at += size
  }
  return ''
}
