import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import type { StoredCreative } from '../../state/campaigns-state.ts'

type Media = NonNullable<StoredCreative['media']>

/** The files of creatives whose own record has lost them to save room. */
const useReadMedia = create<{ media: ReadonlyMap<string, Media> }>(() => ({ media: new Map() }))
onSignOut(() => useReadMedia.setState(useReadMedia.getInitialState()))

const mediaOfItem = ({ media: kind, url, posterUrl }: LibraryItem): Media => ({
  kind,
  src: kind === 'image' ? url : posterUrl,
  url,
  ...(posterUrl && { posterUrl }),
})

/** What stands for an item of the Library on a publish list. */
export const creativeOfItem = (item: LibraryItem): StoredCreative => ({
  id: item.id,
  title: item.name,
  art: 'plivan',
  kind: item.media,
  status: 'ready',
  media: mediaOfItem(item),
})

/** Reads the Library when the list no longer knows the files. Fails when the item is gone. */
export async function loadMedia(creative: StoredCreative): Promise<Media> {
  const held = creative.media ?? useReadMedia.getState().media.get(creative.id)
  if (held) return held
  const media = mediaOfItem(await api.library.asset(creative.id))
  useReadMedia.setState(({ media: all }) => ({ media: new Map(all).set(creative.id, media) }))
  return media
}

/** Undefined until it is known. */
export function useMedia(creative: StoredCreative | undefined) {
  const read = useReadMedia(({ media }) => creative && media.get(creative.id))
  const isMissing = creative !== undefined && !creative.media && !read
  useEffect(() => {
    // Without its picture a card still says what it is.
    if (isMissing) void loadMedia(creative).catch(() => {})
  }, [isMissing, creative])
  return creative?.media ?? read
}
