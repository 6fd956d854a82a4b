import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { usdShort } from '../../../lib/figures.ts'
import { useLibraryPicker } from '../../../library/entry/use-library-picker.ts'
import type { MissionPreset } from '../../entry/missions.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.creatives

/** A finished video or picture from the Library. */
export interface MissionCreative {
  id: string
  kind: LibraryItem['media']
  url: string
  posterUrl: string | null
  title: string
  item: LibraryItem
}

export type MissionCreatives = ReturnType<typeof useMissionCreatives>

/**
 * The finished creatives, page by page. The one that the mission opens with comes first and stays
 * the same when more pages arrive.
 */
export function useMissionCreatives(preset: MissionPreset) {
  const { status, error, hasNextPage, loadMore, retry, ready } = useLibraryPicker(true)
  const [openingId, setOpeningId] = useState<string>()
  const list = readyCreatives(ready)
  const opening = openingId ? list.find(({ id }) => id === openingId) : undefined
  const first = opening ?? openingCreative(list, preset)
  if (first && first.id !== openingId) setOpeningId(first.id)
  return {
    status,
    error,
    hasNextPage,
    loadMore,
    retry,
    opening: first,
    list: first ? [first, ...list.filter((one) => one !== first)] : list,
  }
}

/** Leaves out creatives that still wait for a verdict, and photos that only show a product. */
export const readyCreatives = (items: readonly LibraryItem[]): MissionCreative[] =>
  items.filter(isFinishedAd).map((item) => ({
    id: item.id,
    kind: item.media,
    url: item.url,
    posterUrl: item.posterUrl,
    title: item.name.trim() || item.ticketTitle.trim() || COPY.untitled(item.media),
    item,
  }))

const isFinishedAd = ({ verdict, source, type, textVersion }: LibraryItem) =>
  verdict !== 'pending' &&
  !(source === 'upload' && type === 'image') &&
  (!textVersion || textVersion.status === 'ready')

/** Words in a task's title that do not identify a creative. */
const FILLER = new Set(
  'the and for with your our new from into this that ads run make video videos reel reels image images picture pictures post creative campaign'.split(
    ' ',
  ),
)
const WORD_MIN = 3

const wordsOf = (text: string) => text.toLowerCase().split(/[^a-z0-9’']+/)

/** The creative that a mission starts with: the one named in its task, or else the newest. */
export function openingCreative<Creative extends Pick<MissionCreative, 'id' | 'title'>>(
  list: readonly Creative[],
  { creativeId, title = '' }: Pick<MissionPreset, 'creativeId' | 'title'>,
): Creative | undefined {
  const named = list.find(({ id }) => id === creativeId)
  if (named) return named
  const meant = wordsOf(title).filter((word) => word.length >= WORD_MIN && !FILLER.has(word))
  const isMeant = (creative: Creative) =>
    wordsOf(creative.title).some((word) => meant.includes(word))
  return list.find(isMeant) ?? list[0]
}

export interface CreativeCost {
  cpo: number
  orders: number
}

/** The creative's cost per purchase, or its kind if it has not sold anything yet. */
export const creativeLine = (
  { kind }: Pick<MissionCreative, 'kind'>,
  cost: CreativeCost | null,
  currency?: string,
) => (cost ? COPY.sold(usdShort(cost.cpo, currency)) : COPY.unsold[kind])
