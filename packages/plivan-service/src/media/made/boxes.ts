/** A part of an MP4 file. Its content begins after its size and its type. */
export interface Box {
  type: string
  start: number
  end: number
}

const HEADER = 8

export function boxesIn(bytes: Buffer, from: number, to: number) {
  const boxes: Box[] = []
  for (let start = from; start + HEADER <= to;) {
    const size = bytes.readUInt32BE(start)
    // Sizes 0 and 1 have a special meaning, which does not occur in files this small.
    const end = size < HEADER ? to : start + size
    boxes.push({ type: bytes.toString('latin1', start + 4, start + HEADER), start, end })
    start = end
  }
  return boxes
}

/** Returns the box at a path such as "mdia/minf/stbl" inside another box, including its header. */
export function boxAt(bytes: Buffer, path: string): Buffer {
  const [type = '', ...rest] = path.split('/')
  const found = boxesIn(bytes, HEADER, bytes.length).find((box) => box.type === type)
  if (!found) throw new Error(`The film has no ${type}`)
  const inner = bytes.subarray(found.start, found.end)
  return rest.length > 0 ? boxAt(inner, rest.join('/')) : inner
}

export const hasBox = (bytes: Buffer, type: string) =>
  boxesIn(bytes, HEADER, bytes.length).some((inner) => inner.type === type)

export function box(type: string, ...content: Buffer[]) {
  const size = content.reduce((sum, part) => sum + part.length, HEADER)
  return Buffer.concat([numbers(size), Buffer.from(type, 'latin1'), ...content])
}

/** Encodes numbers as four bytes each. */
export function numbers(...values: number[]) {
  const bytes = Buffer.alloc(4 * values.length)
  values.forEach((value, at) => bytes.writeUInt32BE(value, 4 * at))
  return bytes
}

/** Returns a copy of a box with one number replaced. */
export function withNumber(from: Buffer, at: number, value: number) {
  const changed = Buffer.from(from)
  changed.writeUInt32BE(value, at)
  return changed
}
