import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import type { StoredCreative } from '../../state/campaigns-state.ts'

type Media = NonNullable<StoredCreative['media']>

/** The files of creatives whose own record has lost them to save room, or left the list. */
const useMediaStore = create<{ media: ReadonlyMap<string, Media> }>(() => ({ media: new Map() }))
onSignOut(() => useMediaStore.setState(useMediaStore.getInitialState()))

const mediaOfItem = ({ media: kind, url, posterUrl }: LibraryItem): Media => ({
  kind,
  src: kind === 'image' ? url : posterUrl,
  url,
  ...(posterUrl && { posterUrl }),
})

/** What stands for an item of the Library on a publish list. */
export const creativeOfRender = (item: LibraryItem): StoredCreative => ({
  id: item.id,
  title: item.name,
  art: 'plivan',
  kind: item.media,
  status: 'ready',
  media: mediaOfItem(item),
})

/** Reads the Library when the list no longer knows the files. Fails when the item is gone. */
export async function loadMedia(creative: StoredCreative): Promise<Media> {
  const held = useMediaStore.getState().media.get(creative.id)
  if (held) return held
  const media = creative.media ?? mediaOfItem(await api.library.asset(creative.id))
  useMediaStore.setState(({ media: all }) => ({ media: new Map(all).set(creative.id, media) }))
  return media
}

/** What this window has loaded already. */
export const useHeldMedia = (creativeId: string) =>
  useMediaStore(({ media }) => media.get(creativeId))

/** Undefined until it is known. */
export function useMedia(creative: StoredCreative | undefined) {
  const read = useMediaStore(({ media }) => creative && media.get(creative.id))
  const isMissing = creative !== undefined && !creative.media && !read
  useEffect(() => {
    // Without its picture a card still says what it is.
    if (isMissing) void loadMedia(creative).catch(() => {})
  }, [isMissing, creative])
  return creative?.media ?? read
}
