/** The codes in MP4 and MOV files for formats that not every computer can play. */
const FORMATS: [pattern: RegExp, name: string][] = [
  [/hvc1|hev1|dvh1|dvhe/, 'HEVC'],
  [/ap[co][a-z]|ap4[hx]/, 'ProRes'],
  [/av01/, 'AV1'],
  [/vp09/, 'VP9'],
  [/mp4v/, 'MPEG-4 Part 2'],
]
/** The maximum number of bytes that are read of a file's index. */
const INDEX_MAX_BYTES = 16 * 1024 * 1024
const HEAD_BYTES = 16

/** The video format of an MP4 or MOV file, if it is one that this computer may not support. */
export async function videoFormatOf(file: Blob) {
  const index = await indexOf(file)
  // Each track names its format right after the header of its `stsd` box.
  const described = index
    .split('stsd')
    .slice(1)
    .map((track) => track.slice(12, 16))
  return FORMATS.find(([pattern]) => described.some((name) => pattern.test(name)))?.[1]
}

/** The `moov` box, which describes the tracks and may be at the end of the file. */
async function indexOf(file: Blob) {
  let at = 0
  while (at + HEAD_BYTES <= file.size) {
    const head = new DataView(await file.slice(at, at + HEAD_BYTES).arrayBuffer())
    const short = head.getUint32(0)
    // 1 means that a 64-bit size follows; 0 means that the box extends to the end of the file.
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
