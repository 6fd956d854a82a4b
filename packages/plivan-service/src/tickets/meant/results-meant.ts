import { isDeepStrictEqual } from 'node:util'
import { withAtHand } from '../../orders/product-callings.ts'
import type { Products } from '../../orders/read-request.ts'
import { type Group, isSilent } from '../../words/groups/group.ts'
import { type Mark, type Naming, namingsIn, type Shown } from './namings.ts'
import { readResultNote } from './read-result-note.ts'

/**
 * Finds out which of the shown results a text means: all if it names none, and none if that is
 * unclear. Praising a result or leaving it out means the others.
 */
export function resultsMeant<Some extends Shown>(
  text: string,
  shown: readonly Some[],
  products: Products,
  /** The results that the same message named before, as in "one darker, one brighter". */
  before: readonly Some[] = [],
) {
  const made = shown.map(({ product }) => product)
  const spoken = readResultNote(text, shown, withAtHand(products, made))
  const { groups, starts, isOfAll, praisesOthers, isPlural, isInstead, note, numbered } = spoken
  const all = namingsIn(groups, shown, before)
  // "All three warmer, and the last one without words" asks for an additional change to one of
  // them.
  const isMore = isOfAll && all.some((each) => !each.isSpared && !isSilent(each.asked))
  const spared = all.filter(({ isSpared }) => (isOfAll || isSpared) && !praisesOthers)
  const named = all.filter((each) => !spared.includes(each))
  const kept = spared.flatMap(({ results }) => results)
  const meant =
    named.length > 0 ? askedOf(named, kept) : shown.filter((each) => !kept.includes(each))
  return {
    results: isMore ? [] : shown.filter((each) => meant.includes(each)),
    named: new Set<Mark>(all.flatMap(({ marks }) => marks)),
    isPlural: isPlural || all.length > 1 || groups.some(isList),
    isInstead,
    isOfAll,
    starts,
    numbered,
    /** "The third one is fine" */
    isFine: all.length > 0 && all.every((each) => each.isFine && isSilent(each.asked)),
    /** True for "the other one", if only the rest of the message can show which one is meant. */
    isOther: meant.length === 0 && named.some((each) => each.isOther),
    /** The text with "it" instead of the names of results. */
    note,
  }
}

/** "The teapot and the mug", "the picture and the video" */
const isList = ({ things, runs }: Group) =>
  things.length > 1 || runs.some(({ names }) => names.length > 1)

function askedOf<Some>(named: readonly Naming<Some>[], kept: readonly Some[]): Some[] {
  const beside = named.filter(({ isOther }) => !isOther).flatMap(({ results }) => results)
  // "Not the first one, but the others brighter"
  const others = [...kept, ...beside]
  const asked = named.filter((each) => !isSilent(each.asked))
  // "I like the video, redo the picture"
  const open = named.filter(({ isFine }) => !isFine)
  const [meant = named] = [asked, open].filter(({ length }) => length > 0)
  // In "The first one brighter, the second one slower", no single change is meant for both.
  if (meant.some((each) => !isDeepStrictEqual(each.asked, meant[0]?.asked))) return []
  return meant.flatMap(({ isOther, results }) => {
    if (!isOther) return results
    // "The other one" is only clear if the text also names a result, as in "the first one is
    // great".
    return others.length > 0 ? results.filter((result) => !others.includes(result)) : []
  })
}
