import { type Group, isAtPlace, mediaOf, productsIn } from '../groups/group.ts'
import { newRows, partsOf, type PresentState, usualThing } from './new-rows.ts'
import { alike, type Row } from './row.ts'
import { wishesOf } from './wishes-of.ts'

/**
 * "Pictures of the vase instead" replaces all pictures, or everything if there are none. "Pictures
 * instead" replaces the videos.
 */
export function replacedBy({ things: [thing], runs }: Group, rows: readonly Row[]) {
  const media = thing && mediaOf(thing)
  const same = rows.filter((row) => row.media === media)
  if (runs.length === 0 && same.length < rows.length)
    return rows.filter((row) => !same.includes(row))
  return same.length > 0 ? same : [...rows]
}

/** "A picture of the vase instead of the mug" keeps everything else as it was. */
export function replacementRows(old: readonly Row[], group: Group, present: PresentState): Row[] {
  const [thing] = group.things
  const [product] = productsIn(group)
  const isEach = thing?.isArticle === true
  const count = thing?.count ?? (isEach ? new Set(old.map((row) => row.product)).size : old.length)
  return repeated(old, count).map((row) => ({
    ...row,
    media: (thing && mediaOf(thing)) ?? row.media,
    product: product === undefined ? row.product : product,
    said: { ...row.said, ...saidOf(group, present) },
  }))
}

/** Groups the rows by product, with videos and pictures apart. */
const kindsOf = (rows: readonly Row[]) => alike(rows, ({ media, product }) => [media, product])

/** "One more of each", after a video of the mug and a picture of the lamp */
export const asksMoreOfEach = ({ things, runs, signs }: Group) =>
  signs.has('each') && runs.length === 0 && things.every(({ media }) => !media)

export const moreOfEach = (group: Group, rows: readonly Row[], present: PresentState): Row[] =>
  kindsOf(rows).flatMap(([{ media, product }]) =>
    newRows([group], { ...present, media, products: [product] }),
  )

export function addedRows(group: Group, rows: readonly Row[], present: PresentState): Row[] {
  if (asksMoreOfEach(group)) return moreOfEach(group, rows, present)
  const [thing = usualThing, ...others] = group.things
  const last = rows.at(-1)
  const media = mediaOf(thing) ?? last?.media ?? present.media
  const isEach = group.signs.has('each')
  // If there is a picture of the mug, "also a picture" adds another one of the mug.
  const alike = isEach || !thing.isArticle ? [] : rows.filter((row) => row.media === media)
  // "One more" is like the last one, and "also a picture" shows all products of the plan.
  const isOfAll = (thing.media && thing.count === undefined) || isEach
  const products =
    isOfAll && alike.length === 0 ? present.products : [(alike[0] ?? last)?.product ?? null]
  // "The same for the mug" and "for the lamp too" add as many results as there are.
  const isAsMuch =
    thing.isSame || (group.things.length === 0 && rows.length > 1 && present.products.length === 1)
  const count = thing.count ?? (isAsMuch ? rows.length : undefined)
  return newRows([{ ...group, things: [{ ...thing, ...(count && { count }) }, ...others] }], {
    ...present,
    media,
    products,
  })
}

const repeated = (rows: readonly Row[], count: number) =>
  Array.from({ length: count }, (_, at) => rows[at % rows.length]).filter(
    (row) => row !== undefined,
  )

/**
 * Returns the wishes for the rows that a group refers to. In "the square one", "square" only
 * identifies the row.
 */
function saidOf({ things: [thing], runs, ...group }: Group, { before }: PresentState, own = {}) {
  const isNamed = thing?.isThe && !thing.media
  const told = [isNamed ? undefined : thing, group, runs.at(-1)]
  return wishesOf(
    told.filter((each) => each !== undefined),
    { ...before, ...own },
  )
}

/**
 * "Two pictures of the mug" and "make it three" set the number, and "the second one darker" changes
 * the look.
 */
export function rowsAfterWishes(group: Group, meant: readonly Row[], present: PresentState): Row[] {
  const { things, signs } = group
  const [thing] = things
  const isJustOne = signs.has('only') && thing?.isThe && !thing.media
  const counted = thing?.count ?? (isJustOne ? 1 : undefined)
  const count = isAtPlace(group) ? undefined : counted
  // "Make it three: the mug, the lamp, the vase"
  const products = isAtPlace(group) || count !== undefined ? productsIn(group) : []
  const parts = partsOf(group.parts, count ?? meant.length)
  const all =
    signs.has('each') && count !== undefined
      ? kindsOf(meant).flatMap((kind) => repeated(kind, count))
      : repeated(meant, Math.max(count ?? meant.length, parts.length))
  return all.map((row, at) => {
    const part = parts[at]
    // "Make that two, one of the lamp"
    const [own = products[at % products.length]] = part ? productsIn(part) : []
    const said = [group, ...(part ? [part] : [])].map((each) => saidOf(each, present, row.own))
    return {
      ...row,
      product: own === undefined ? row.product : own,
      said: Object.assign({}, row.said, ...said),
    }
  })
}
