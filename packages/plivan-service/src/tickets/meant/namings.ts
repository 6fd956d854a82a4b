import type { Media } from '@plivan/contract/records/variant.ts'
import {
  type Group,
  isSilent,
  isSome,
  mediaOf,
  nothingTold,
  tell,
  type Told,
} from '../../words/groups/group.ts'
import { meantBy } from '../../words/groups/meant-by.ts'
import type { Thing } from '../../words/pieces.ts'
import { isPlace } from './spoken-of.ts'
import type { Titled } from './titles.ts'

/** A result that words may mean. */
export interface Shown extends Titled {
  media: Media
  product?: string | null | undefined
  /** Its place among all that were made, the first being 0. Some may have left the row since. */
  nth?: number | undefined
}

/** What words may name a result by. */
export type Mark = 'place' | 'kind' | 'product' | 'title'

/** Some words that name results. */
export interface Naming<Some> {
  marks: Mark[]
  results: Some[]
  /** What is asked of these. */
  asked: Told
  /** "The other one" depends on what else is named. */
  isOther: boolean
  /** "All but the first one" */
  isSpared: boolean
  /** "I like the lamp" */
  isFine: boolean
}

/** The results that each part of some sentences names. */
export const namingsIn = <Some extends Shown>(
  groups: readonly Group[],
  shown: readonly Some[],
  before: readonly Some[],
) =>
  groups.reduce<Naming<Some>[]>((all, group) => {
    const named = all.flatMap(({ results }) => results)
    return [...all, ...namedBy(group, shown, [...before, ...named])]
  }, [])

function namedBy<Some extends Shown>(
  group: Group,
  shown: readonly Some[],
  before: readonly Some[],
): Naming<Some>[] {
  const { things, runs, signs } = group
  // "The lamp darker, the mug slower" asks something else of each, and "the lamp video" names one.
  const all = things.length > 0 ? [runs] : runs.map((run) => [run])
  return all.flatMap((those) => {
    const slugs = those.flatMap(({ names }) => names.flat())
    const titled = shown.filter(({ id }) => slugs.includes(id))
    const ofProduct = shown.filter(({ product }) => product && slugs.includes(product))
    const [row = shown] = [titled, ofProduct].filter(({ length }) => length > 0)
    const isKind = (thing: Thing) => shown.some(({ media }) => media === mediaOf(thing))
    const found: Record<Mark, boolean> = {
      title: titled.length > 0,
      product: ofProduct.length > 0,
      kind: things.some(isKind),
      place: things.some((thing) => isPlace(thing) || isLook(thing) || isSome(thing)),
    }
    const marks = (['title', 'product', 'kind', 'place'] as const).filter((mark) => found[mark])
    if (marks.length === 0) return []
    const asked = nothingTold()
    for (const told of [group, ...things.filter(({ isThe }) => !isThe), ...those]) tell(asked, told)
    const results =
      things.length > 0 ? things.flatMap((thing) => resultsOf(thing, row, before)) : [...row]
    const isOther = things.some((thing) => thing.isOther)
    return {
      marks,
      results,
      asked,
      isOther,
      isSpared: signs.has('except'),
      // Nothing is made anew of what somebody only drops.
      isFine:
        signs.has('fine') || (signs.has('refuse') && !signs.has('except') && !signs.has('dislike')),
    }
  })
}

/** "The square one" */
const isLook = (thing: Thing & Told) => thing.isThe === true && !isSilent(thing)

function resultsOf<Some extends Shown>(
  thing: Thing & Told,
  shown: readonly Some[],
  before: readonly Some[],
) {
  const media = mediaOf(thing)
  const ofKind = shown.filter((each) => each.media === media)
  const row = ofKind.length > 0 ? ofKind : shown
  // Nobody knows here how each of several looks.
  if (isLook(thing) && !isPlace(thing) && row.length > 1) return []
  return meantBy(thing, row, before)
}
