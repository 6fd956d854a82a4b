import { isAbortError } from '../../../core/errors/abort.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { getStateStore, updateState } from '../../../core/slots/server-state.ts'
import { chunkWithLinks, parsePublished, type PublishedLink } from '../../state/published-links.ts'
import { PUBLISHED_KEYS } from '../../state/slot-keys.ts'

/** Links that could not be stored yet, the newest first. */
let unsaved: readonly PublishedLink[] = []
onSignOut(() => {
  unsaved = []
})

/** Stores which item of the Library became which ad. Never fails: the next call takes the rest. */
export async function writeLinks(links: readonly PublishedLink[]) {
  const all = [...links, ...unsaved]
  unsaved = all
  let left: readonly PublishedLink[] = all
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
    unsaved = unsaved.filter((link) => !all.includes(link) || left.includes(link))
  } catch (error) {
    if (!isAbortError(error)) console.warn('[plivan] published links wait to be stored', error)
  }
}

/** The slots before it are full. */
const lastFilled = () =>
  Math.max(
    PUBLISHED_KEYS.findLastIndex(
      (key) => parsePublished(getStateStore().slot('org', key).value).length > 0,
    ),
    0,
  )
