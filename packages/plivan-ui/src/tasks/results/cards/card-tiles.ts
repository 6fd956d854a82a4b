import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { isStateObject } from '../../../core/slots/state-object.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { splitMarkdownMedia } from '../../../kit/text/markdown-media.ts'
import { listOf, numberOf, textOf } from '../../../work/results/json-fields.ts'
import type { ResultCard } from '../../../work/results/result-cards.ts'
import { RESULTS_COPY } from '../results-copy.ts'
import type { OutTile } from './out-card.tsx'

const COPY = RESULTS_COPY.card

type MediaCard = Extract<ResultCard, { kind: 'images' | 'videos' }>

/** The tiles of a card of pictures or videos, named after its caption. */
export function mediaTiles(card: MediaCard, version: number): OutTile[] {
  const nameOf = (at: number, fallback: string) =>
    card.caption?.trim() ? `${card.caption} ${at + 1}` : fallback
  return card.kind === 'images'
    ? card.items.map(({ url }, at) => tileOf('image', url, nameOf(at, COPY.image(at)), version))
    : card.items.map(({ url, poster, durationSec }, at) => ({
        ...tileOf('video', url, nameOf(at, COPY.video(at)), version, poster),
        durationSec,
      }))
}

/** The prose of an answer, and the pictures and videos that were embedded in it. */
export function markdownParts(text: string, version: number) {
  const { text: prose, images, videos } = splitMarkdownMedia(text)
  const tiles = [
    ...images.map(({ url, name }, at) => tileOf('image', url, name || COPY.image(at), version)),
    ...videos.map(({ url, name }, at) => tileOf('video', url, name || COPY.video(at), version)),
  ]
  return { prose, tiles }
}

/** The tiles of the ads that a run lists in its result, including those that it could not make. */
export const adRunTiles = (result: JsonObject, version: number): OutTile[] =>
  listOf(result.variants)
    .filter(isStateObject)
    .map((entry, at) => {
      const kind = entry.media === 'video' ? 'video' : 'image'
      const url = sanitizeUrl(textOf(entry.url))
      const name = textOf(entry.name) || COPY.ad(at + 1)
      return {
        kind,
        name,
        media: url === null ? null : { kind, url, name },
        version: numberOf(entry.version) ?? version,
        durationSec: null,
        state: entry.status === 'failed' ? COPY.failed : COPY.done,
      }
    })

const tileOf = (
  kind: OutTile['kind'],
  url: string,
  name: string,
  version: number,
  poster: string | null = null,
): OutTile => ({
  kind,
  name,
  media: { kind, url, name, poster },
  version,
  durationSec: null,
  state: COPY.done,
})
