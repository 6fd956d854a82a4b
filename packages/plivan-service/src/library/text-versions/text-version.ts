import type { CreateTextVersionSchema } from '@plivan/contract/records/library-text.ts'
import type { z } from 'zod'
import { refuse } from '../../http/refuse.ts'
import type { StoredItem } from '../stored-item.ts'

type Asked = z.output<typeof CreateTextVersionSchema>

/** The finished file of a text version. */
interface DrawnFilm {
  media: 'video' | 'image'
  url: string
  /** A picture needs none. */
  posterUrl: string | null
  width: number | null
  height: number | null
  seconds: number | null
}

/** A new row for a film with text. It has no film until the text is drawn, only the still. */
export function newTextVersion(
  source: StoredItem,
  id: string,
  { name, layers, duration, edits }: Asked,
  createdBy: string | null,
): StoredItem {
  if (source.verdict === 'rendering' || source.textVersion) {
    return refuse('CONFLICT', 'Text can only be added to a finished original.')
  }
  const still = source.media === 'video' ? source.posterUrl : source.url
  return {
    ...source,
    id,
    // The chat's result stays the one without text.
    variantId: id,
    runName: name,
    givenName: null,
    version: 1,
    versions: [],
    // An uploaded film may have no still. `hasFile` keeps the film from being given out as this one.
    url: still ?? source.url,
    posterUrl: source.media === 'video' ? still : null,
    verdict: 'done',
    source: 'run',
    kind: 'ad',
    durationMs: source.media === 'video' ? Math.round(1000 * duration) || null : null,
    caption: 'none',
    music: 'none',
    createdBy,
    textVersion: {
      from: source.id,
      layers,
      ...(edits && { edits }),
      status: 'rendering',
      error: null,
      renderedAt: null,
    },
  }
}

export function finished(item: StoredItem, film: DrawnFilm, at: string): StoredItem {
  const { media, url, posterUrl, width, height, seconds } = film
  return {
    ...withText(item, { status: 'ready', error: null, renderedAt: at }),
    // A picture on which something moves has become a film.
    ...(media === 'video' && { media, type: media, assetKey: media }),
    aspect: null,
    url,
    posterUrl,
    width,
    height,
    durationMs: seconds && Math.round(1000 * seconds),
  }
}

export const failed = (item: StoredItem, error: string) =>
  withText(item, { status: 'failed', error })

export const drawnAgain = (item: StoredItem) => withText(item, { status: 'rendering', error: null })

function withText(item: StoredItem, change: Partial<NonNullable<StoredItem['textVersion']>>) {
  if (!item.textVersion) return refuse('CONFLICT', 'This has no text that could be drawn.')
  return { ...item, textVersion: { ...item.textVersion, ...change } }
}
