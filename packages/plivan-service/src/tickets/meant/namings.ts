import type { Media } from '@plivan/contract/records/variant.ts'
import {
  type Group,
  isSilent,
  isIndefinite,
  mediaOf,
  nothingTold,
  tell,
  type Told,
} from '../../words/groups/group.ts'
import { meantBy } from '../../words/groups/meant-by.ts'
import type { Thing } from '../../words/pieces.ts'
import { isPlace } from './read-result-note.ts'
import type { Titled } from './titles.ts'

/** A result that words may mean. */
export interface Shown extends Titled {
  media: Media
  product?: string | null | undefined
  /** The index among all results that were made, some of which may no longer be shown. */
  nth?: number | undefined
}

/** The ways in which a text can name a result. */
export type Mark = 'place' | 'kind' | 'product' | 'title'

/** A part of a text that names results. */
export interface Naming<Some> {
  marks: Mark[]
  results: Some[]
  /** What the text asks of these results. */
  asked: Told
  /** "The other one", which depends on what else is named. */
  isOther: boolean
  /** "All but the first one" */
  isSpared: boolean
  /** "I like the lamp" */
  isFine: boolean
}

/** The results that each part of the sentences names. */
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
  // "The lamp darker, the mug slower" asks for different changes to two results, and "the lamp
  // video" names one.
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
      place: things.some((thing) => isPlace(thing) || isLook(thing) || isIndefinite(thing)),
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
      // "Not the lamp" leaves the lamp as it is.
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
  // The look of the results is not known here, so it cannot tell several of them apart.
  if (isLook(thing) && !isPlace(thing) && row.length > 1) return []
  return meantBy(thing, row, before)
}
