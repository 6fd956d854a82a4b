import type { CreateTextVersionSchema } from '@plivan/contract/records/library-text.ts'
import type { z } from 'zod'
import { refuse } from '../../http/refuse.ts'
import { hasFile, type StoredItem, type TextBackground, withVersion } from '../stored-item.ts'

type Asked = z.output<typeof CreateTextVersionSchema>

/** The finished file of a text version. */
interface DrawnFilm {
  media: 'video' | 'image'
  url: string
  /** Null for a picture, which is its own poster. */
  posterUrl: string | null
  width: number | null
  height: number | null
  seconds: number | null
}

const HAS_TEXT = 'This has text already. Add yours to the original.'
const IS_CHANGING = 'This is being worked on right now. Add the text when it is finished.'
const IS_GONE = 'The version that you put the text on is not there any more.'

interface Save {
  /** The id of the new row. */
  id: string
  createdBy: string | null
  /** Requests with the same key create only one row. */
  key?: string | null
}

/** Creates the row of a film with text. Until the text is drawn, the row has only a still. */
export function newTextVersion(
  item: StoredItem,
  { name, layers, duration, edits, fromVersion }: Asked,
  { id, createdBy, key }: Save,
): StoredItem {
  if (item.textVersion) return refuse('CONFLICT', HAS_TEXT)
  const isSettled = item.verdict !== 'rendering' || (fromVersion && hasFile(item))
  if (!isSettled) return refuse('CONFLICT', IS_CHANGING)
  const source = atVersion(item, fromVersion ?? item.version)
  const still = source.media === 'video' ? source.posterUrl : source.url
  return {
    ...source,
    id,
    // The row without text remains the chat's result.
    variantId: id,
    runName: name,
    givenName: null,
    version: 1,
    versions: [],
    // An uploaded film may have no still, so the film's own address is used. `hasFile` prevents it
    // from being mistaken for the film with text.
    url: still ?? source.url,
    posterUrl: source.media === 'video' ? still : null,
    verdict: 'done',
    source: 'run',
    kind: 'ad',
    durationMs: source.media === 'video' ? Math.round(1000 * duration) || null : null,
    caption: 'none',
    music: 'none',
    createdBy,
    ground: textBackgroundOf(source),
    textVersion: {
      from: source.id,
      fromVersion: source.version,
      layers,
      ...(edits && { edits }),
      status: 'rendering',
      error: null,
      renderedAt: null,
      key: key ?? null,
    },
  }
}

/**
 * Returns the item with the given version in use, including the words that later changes start
 * from.
 */
function atVersion(item: StoredItem, wanted: number) {
  // For the version in use, the item's own address also reflects whether the music is on.
  if (wanted === item.version) return item
  const made = item.versions.find(({ version }) => version === wanted)
  return made ? withVersion(item, made) : refuse('CONFLICT', IS_GONE)
}

/** Returns the file that an item's text is drawn over, fitted as in the editor. */
export const textBackgroundOf = ({ media, url, source }: StoredItem): TextBackground => ({
  media,
  url,
  fit: media === 'video' && source === 'run' ? 'cover' : 'contain',
})

export function finished(item: StoredItem, film: DrawnFilm, at: string): StoredItem {
  const { media, url, posterUrl, width, height, seconds } = film
  return {
    ...withText(item, { status: 'ready', error: null, renderedAt: at }),
    // A picture with animated layers has become a film.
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
