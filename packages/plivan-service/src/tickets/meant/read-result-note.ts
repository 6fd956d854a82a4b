import { AFTER_ANY_ROUND, USUAL_JOB } from '../../orders/job.ts'
import type { Products } from '../../orders/read-request.ts'
import { aboutOf } from '../../words/about.ts'
import { type Group, isSilent, isIndefinite, toldIn } from '../../words/groups/group.ts'
import { groupsIn } from '../../words/groups/groups-in.ts'
import { praisesOthers, withPraise } from '../../words/groups/praise.ts'
import { isSign, type Piece, type Thing } from '../../words/pieces.ts'
import { piecesOf } from '../../words/read-pieces.ts'
import { isPause, isWord, means, type Sense } from '../../words/senses.ts'
import { withoutTakenBack } from '../../words/without-taken-back.ts'
import { type Found, type Titled, titlesIn } from './titles.ts'

/** Reads which results a text mentions, and what it says about each. */
export function readResultNote(
  written: string,
  titled: readonly Titled[] = [],
  products: Products = [],
) {
  const text = withoutTakenBack(written)
  const titles = titlesIn(text, titled)
  const made = { ...USUAL_JOB, count: Math.max(1, titled.length) }
  const about = aboutOf(text, { products, earlier: { ...AFTER_ANY_ROUND, jobs: [made] } })
  const senses = withTitles(about.senses, titles)
  const pieces = withPraise(piecesOf({ ...about, senses }), senses)
  const { groups, ...ofAll } = groupsIn(pieces)
  const all = pieces.find((piece, at) => isSign(piece, 'all') && !isOfNamed(at, pieces))
  return {
    groups,
    /** Where in the text each group begins. */
    starts: groups.map(({ from }) => senses[pieces[from]?.from ?? 0]?.from ?? 0),
    /** "Everything slower", but not "make them slower" */
    isOfAll: all !== undefined && !isWord(senses[all.from], 'them', 'they') && !isSilent(ofAll),
    praisesOthers: praisesOthers(pieces, senses),
    /** "Them", "the pictures" */
    isPlural: all !== undefined || senses.some(isSeveral),
    /**
     * "Only the second one" and "no, the second one" take back what was said about other results.
     */
    isInstead:
      (senses[0]?.plain === 'no' && isPause(senses[1])) ||
      pieces.some((piece) => isSign(piece, 'only', 'instead', 'correct')),
    /**
     * The text with "number" before digits that mean places. In "1 darker, 2 slower", only the two
     * digits together make that clear.
     */
    numbered: withNumbers(text, pieces, senses),
    /**
     * The text with "it" instead of the results' names. "Make Look closer brighter" and "the second
     * one brighter" ask for the same as "make it brighter".
     */
    note: withoutNames(text, [
      ...titles,
      ...placesIn(pieces, senses, titled.length > 1 && changesSome(groups)),
    ]),
  }
}

/**
 * Whether "both" or "all" only means what was just named, as in "The pictures are both too dark".
 */
const isOfNamed = (at: number, pieces: readonly Piece[]) => {
  const last = pieces.slice(0, at).findLast(({ is }) => is !== 'talk' && is !== 'unknown')
  return last?.is === 'thing' || last?.is === 'product'
}

export const isPlace = ({ nth, isOther }: Thing) => nth !== undefined || isOther === true

/** "The second one" and "the other one", but not "as bright as the second one" */
export const namesPlace = (text: string) =>
  readResultNote(text).groups.some(({ things }) => things.some(isPlace))

const isSeveral = (sense: Sense) => means(sense, 'media') && sense.plain.endsWith('s')

/** Treats titles like the names of products, each of which has a single result. */
const withTitles = (senses: readonly Sense[], titles: readonly Found[]) =>
  senses.flatMap((sense): Sense[] => {
    const title = titles.find(({ from, to }) => from <= sense.from && sense.from < to)
    if (!title) return [sense]
    const { id, from, to } = title
    return sense.from > from
      ? []
      : [{ is: 'product', from, to, plain: '', means: {}, value: '', slugs: [id] }]
  })

/**
 * Where a text names results by their place, with the words that leave one out: "all but the first
 * one"
 */
const placesIn = (pieces: readonly Piece[], senses: readonly Sense[], isOfSome: boolean) =>
  pieces.flatMap((piece, at) => {
    const to = senses[piece.to - 1]?.to ?? 0
    // "Slower, like the first one" asks for the same as "slower".
    const isLike = piece.is === 'unknown' && isWord(senses[piece.from], 'like')
    if (isLike) return { from: senses[piece.from + 1]?.from ?? to, to }
    if (piece.is !== 'thing') return []
    const isOfThese = isPlace(piece.thing) || piece.thing.isAmong
    if (!isOfThese && !(isOfSome && isIndefinite(piece.thing))) return []
    const last = pieces[at - 1]
    const first = last && isSign(last, 'except') ? last : piece
    return { from: senses[first.from]?.from ?? 0, to }
  })

/**
 * Whether a text changes some results without naming them: "One darker, one brighter", but not "one
 * for the lamp" and "one in square too"
 */
const changesSome = (groups: readonly Group[]) =>
  groups.every(
    (group) =>
      group.runs.length === 0 && !group.signs.has('also') && !toldIn(group).every(isSilent),
  )

const withNumbers = (text: string, pieces: readonly Piece[], senses: readonly Sense[]) =>
  pieces
    .filter((piece) => piece.is === 'thing' && /^\d$/.test(senses[piece.from]?.plain ?? ''))
    .flatMap(({ from }) => senses[from]?.from ?? [])
    .reduceRight((rest, at) => `${rest.slice(0, at)}number ${rest.slice(at)}`, text)

const withoutNames = (text: string, names: readonly Pick<Found, 'from' | 'to'>[]) =>
  names
    .toSorted((a, b) => a.from - b.from)
    .reduceRight((rest, { from, to }) => `${rest.slice(0, from)}it${rest.slice(to)}`, text)
