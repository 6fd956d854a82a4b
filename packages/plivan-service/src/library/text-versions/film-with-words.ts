import type { LibraryTextEdits } from '@plivan/contract/records/library-text.ts'
import type { MediaEntry, MediaFiles } from '../../media/media-files.ts'

const WHITE = '#ffffff'
const INK = '#15161b'

/** Finds the demo shop's film with words that matches the film without words at this address. */
export function filmWithWords({ catalogue, addressOf }: MediaFiles, address: string) {
  const entry = catalogue.find(({ clean }) => clean && addressOf(clean) === address)
  if (!entry) return undefined
  const { file, poster, width, height, seconds } = entry
  const film = {
    media: 'video' as const,
    url: addressOf(file),
    posterUrl: addressOf(poster ?? file),
    width,
    height,
    seconds,
  }
  return { film, text: textOf(entry) }
}

/** Returns a film's words in the editor's format: timed lines, and the price at the end. */
function textOf({ words, wordTimes, seconds }: MediaEntry) {
  const duration = seconds ?? 0
  const timed = words.flatMap((text, at) => {
    const [start, end] = wordTimes?.[at] ?? []
    return start === undefined || end === undefined ? [] : [{ text, start, end }]
  })
  const price = timed.at(-1)
  const edits: LibraryTextEdits = {
    clips: [{ id: 'whole', in: 0, out: duration }],
    caps: {
      style: 'clean',
      k1: WHITE,
      k2: WHITE,
      fs: 30,
      y: 110,
      lines: timed.slice(0, -2).map((line, at) => ({ id: `line-${at + 1}`, ...line })),
    },
    crop: null,
  }
  const layers = price
    ? [
        {
          id: 'price',
          item: 'background',
          start: price.start,
          end: price.end,
          k1: WHITE,
          k2: INK,
          words: { sentence: price.text },
          x: 40,
          y: 520,
          nw: 280,
          nh: 34,
          minFont: 18,
          s: 1,
        },
      ]
    : []
  return { layers, duration, edits }
}
