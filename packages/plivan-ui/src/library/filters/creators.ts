import { LIBRARY_CREATOR_ME, LIBRARY_CREATOR_NONE } from '@plivan/contract/records/library-query.ts'
import { z } from 'zod'
import { LIBRARY_CREATORS_MAX } from '../library-constants.ts'

export type Creators = readonly string[]

/** An empty list means everyone. */
const DEFAULT_LIBRARY_CREATED_BY: Creators = []

/** Stands for everyone in the address. Without the parameter, the member's stored choice applies. */
const EVERYONE = 'all'

const isLibraryMemberId = (word: string) =>
  /^[\w-]{1,64}$/.test(word) &&
  word !== LIBRARY_CREATOR_ME &&
  word !== LIBRARY_CREATOR_NONE &&
  word !== EVERYONE

/** Puts "me" first and removes duplicates. */
export function normalizeLibraryCreatedBy(words: Creators): Creators {
  const members = [...new Set(words)].filter(isLibraryMemberId).slice(0, LIBRARY_CREATORS_MAX)
  return words.includes(LIBRARY_CREATOR_ME) ? [LIBRARY_CREATOR_ME, ...members] : members
}

export const libraryCreatedByWord = (creators: Creators) =>
  normalizeLibraryCreatedBy(creators).join() || EVERYONE

/** Null if the address has no filter by creator. */
export const parseLibraryCreatedBy = (word: string | null) =>
  word ? normalizeLibraryCreatedBy(word.split(',')) : null

const ChoiceSchema = z.object({ by: z.array(z.unknown()).optional() })

/**
 * Reads the stored choice. Older versions stored a switch under the same key, which is read as
 * everyone.
 */
export function libraryCreatedByOf(value: unknown): Creators {
  const { data } = ChoiceSchema.safeParse(value)
  if (!data?.by) return DEFAULT_LIBRARY_CREATED_BY
  return normalizeLibraryCreatedBy(data.by.filter((word) => typeof word === 'string'))
}
