import { create } from 'zustand'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { getStateStore, updateState } from '../../core/slots/server-state.ts'
import { parseCampaignsState } from './campaigns-state.ts'
import { chunkWithLinks, parsePublished, type PublishedLink } from './published-links.ts'
import { CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from './slot-keys.ts'
import { writeCampaigns } from './write-campaigns.ts'

const LINKS_FULL_MESSAGE = 'The list of published creatives is full.'

interface UnsavedLinks {
  /** Sorted newest first. */
  links: readonly PublishedLink[]
  /** Why the last write failed. */
  error: string | null
}

/** Links that the server has not saved yet. The pages already use them. */
export const useUnsavedLinks = create<UnsavedLinks>(() => ({ links: [], error: null }))
onSignOut(() => useUnsavedLinks.setState(useUnsavedLinks.getInitialState()))

/** Saves which Library item became which ad. Never rejects: the next call saves what is left. */
export async function writeLinks(fresh: readonly PublishedLink[] = []) {
  useUnsavedLinks.setState(({ links }) => ({ links: [...fresh, ...links] }))
  // Older links share a slot with the publish list. Moving them leaves more room for the list.
  const older = parseCampaignsState(
    getStateStore().slot('org', CAMPAIGNS_STATE_KEY).value,
  ).published
  const all = [...useUnsavedLinks.getState().links, ...older]
  let left = all
  try {
    for (const key of PUBLISHED_KEYS.slice(lastFilled())) {
      const waiting = left
      if (waiting.length === 0) break
      // oxlint-disable-next-line no-await-in-loop -- a slot takes what did not fit into the one before
      await updateState('org', key, (value) => {
        const filled = chunkWithLinks(value, waiting)
        left = filled.left
        return filled.value
      })
    }
    useUnsavedLinks.setState(({ links }) => ({
      links: links.filter((link) => !all.includes(link) || left.includes(link)),
      error: left.length > 0 ? LINKS_FULL_MESSAGE : null,
    }))
    const moved = new Set(older.filter((link) => !left.includes(link)).map(({ adId }) => adId))
    if (moved.size > 0) {
      await writeCampaigns((state) => ({
        ...state,
        published: state.published.filter(({ adId }) => !moved.has(adId)),
      })).catch(() => {})
    }
  } catch (error) {
    if (!isAbortError(error)) useUnsavedLinks.setState({ error: errorMessage(error) })
  }
}

/** The index of the last slot that has links. The slots before it are full. */
const lastFilled = () =>
  Math.max(
    PUBLISHED_KEYS.findLastIndex(
      (key) => parsePublished(getStateStore().slot('org', key).value).length > 0,
    ),
    0,
  )
