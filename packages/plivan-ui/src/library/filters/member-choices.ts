import { LIBRARY_CREATOR_ME } from '@plivan/contract/records/library-query.ts'
import { useEffect, useEffectEvent } from 'react'
import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { useLibraryTeam } from '../entry/library-team.ts'
import { LIBRARY_ADS_ONLY_KEY, LIBRARY_CREATED_BY_KEY } from '../library-constants.ts'
import { type Creators, libraryCreatedByOf, normalizeLibraryCreatedBy } from './creators.ts'

/*
 * The server stores these choices for all devices of the member. The local copy is used until the
 * server has answered.
 */

const adsOnlyCopy = createUserStorage('library-ads-only', z.boolean())
const creatorsCopy = createUserStorage('library-created-by', z.array(z.string()))

const SwitchSchema = z.object({ on: z.boolean() })

/** Whether the Library leaves out uploads and key frames. On by default. */
export function useLibraryAdsOnly() {
  const { status, value } = useStateSlot('user', LIBRARY_ADS_ONLY_KEY)
  const isReady = status === 'ready'
  const stored = SwitchSchema.safeParse(value).data?.on ?? true
  // Stores a copy for the next start, including a choice made on another device.
  useEffect(() => {
    if (isReady) adsOnlyCopy.write(stored)
  }, [isReady, stored])
  return {
    on: isReady ? stored : (adsOnlyCopy.read() ?? true),
    loading: status === 'idle' || status === 'loading',
    /** Rejects if the server refuses; the switch then returns to its old position. */
    set: (on: boolean) => save(LIBRARY_ADS_ONLY_KEY, { on }, adsOnlyCopy, on),
  }
}

/** The members whose creatives are shown. `by` is null until the choice is known. */
export function useLibraryCreatedBy() {
  const { status, value } = useStateSlot('user', LIBRARY_CREATED_BY_KEY)
  const isReady = status === 'ready'
  const members = useLibraryTeam()
  const chosen: Creators | null = isReady ? libraryCreatedByOf(value) : creatorsCopy.read()
  // Leaves out people who have left the team, because the server would reject the whole list.
  const isThere = (id: string) =>
    id === LIBRARY_CREATOR_ME || members.length === 0 || members.some((member) => member.id === id)
  const by = chosen && chosen.filter(isThere)
  const word = by?.join()
  const keepCopy = useEffectEvent(() => by && creatorsCopy.write([...by]))
  useEffect(() => {
    if (isReady) keepCopy()
  }, [isReady, word])
  return {
    by,
    set(creators: Creators) {
      const next = [...normalizeLibraryCreatedBy(creators)]
      return save(LIBRARY_CREATED_BY_KEY, { by: next }, creatorsCopy, next)
    },
  }
}

interface Copy<Value> {
  read: () => Value | null
  write: (value: Value | null) => void
}

async function save<Value>(
  key: string,
  value: { on: boolean } | { by: string[] },
  copy: Copy<Value>,
  next: Value,
) {
  const before = copy.read()
  copy.write(next)
  try {
    await getStateStore().set('user', key, value)
  } catch (error) {
    copy.write(before)
    throw error
  }
}
