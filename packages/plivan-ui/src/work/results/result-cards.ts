import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { listOf, numberOf, textOf } from './json-fields.ts'

interface ResultImage {
  url: string
  width: number | null
  height: number | null
}

interface ResultVideo {
  url: string
  poster: string | null
  durationSec: number | null
}

/** One part of what a run has delivered. */
export type ResultCard =
  | { kind: 'markdown'; text: string }
  | { kind: 'images'; caption: string | null; items: ResultImage[] }
  | { kind: 'videos'; caption: string | null; items: ResultVideo[] }
  /** Parsed further by the views that show them. */
  | { kind: 'ad_run' | 'meta_insights'; result: JsonObject }

/** The cards of a run's result. A run that answers in several parts lists them. */
export function resultCards(result: JsonObject | null): ResultCard[] {
  if (!result) return []
  const entries = result.kind === 'agent' ? listOf(result.results) : [result]
  return entries.flatMap((entry) => toCard(entry) ?? [])
}

/** Returns null for a kind of result that this version cannot show. */
export function toCard(entry: Json | undefined): ResultCard | null {
  if (!isStateObject(entry)) return null
  const kind = textOf(entry.kind) ?? ''
  switch (kind) {
    case 'markdown': {
      const text = textOf(entry.text)?.trim()
      return text ? { kind, text } : null
    }
    case 'images': {
      const items = withAddress(entry.items).map(({ url, item }) => ({
        url,
        width: numberOf(item.width),
        height: numberOf(item.height),
      }))
      return { kind, caption: textOf(entry.caption), items }
    }
    case 'videos': {
      const items = withAddress(entry.items).map(({ url, item }) => ({
        url,
        poster: sanitizeUrl(textOf(item.poster)),
        durationSec: numberOf(item.durationSec),
      }))
      return { kind, caption: textOf(entry.caption), items }
    }
    case 'ad_run':
    case 'meta_insights':
      return { kind, result: entry }
    default:
      return null
  }
}

const KEY_FRAMES = /\bkey[\s-]?frames?\b/i
const isKeyFrames = (card: ResultCard) =>
  card.kind === 'images' && card.caption !== null && KEY_FRAMES.test(card.caption)

/** Leaves out key frames if the result also contains the finished videos. */
export function presentCards(cards: readonly ResultCard[]): ResultCard[] {
  const onlyVideos = cards.every(
    (card) => card.kind === 'videos' || card.kind === 'markdown' || isKeyFrames(card),
  )
  const madeVideos = onlyVideos && cards.some(({ kind }) => kind === 'videos')
  return cards.filter((card) => !madeVideos || !isKeyFrames(card))
}

/** The pictures and videos that a run lists as its own, with sanitised addresses. */
export const adRunItems = (result: JsonObject) => withAddress(result.variants)

const withAddress = (list: Json | undefined) =>
  listOf(list).flatMap((item) => {
    const url = isStateObject(item) ? sanitizeUrl(textOf(item.url)) : null
    return url !== null && isStateObject(item) ? { url, item } : []
  })
