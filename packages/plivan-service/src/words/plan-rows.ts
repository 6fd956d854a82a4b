import { type Group, isSilent, nothingTold, type Told } from './groups/group.ts'
import { mediaNamed, newRows, type Present, productOf, wishesOf } from './new-rows.ts'
import type { Thing } from './pieces.ts'
import { rowsMeant } from './rows-meant.ts'
import type { Row } from './rows.ts'

export const productsIn = ({ runs }: Group) => runs.flatMap(({ names }) => names.map(productOf))

/** "Pictures of the vase instead" take the place of all pictures, or of everything. */
export function replacedBy({ things: [thing], runs }: Group, rows: readonly Row[]) {
  const media = thing && mediaNamed(thing)
  if (runs.length === 0 && rows.some((row) => row.media !== media))
    return rows.filter((row) => row.media !== media)
  const same = rows.filter((row) => row.media === media)
  return same.length > 0 && same.length < rows.length && rows.length > 1 ? same : [...rows]
}

/** "A picture of the vase instead of the mug": what is not said stays as it was. */
export function inPlaceOf(old: readonly Row[], group: Group, present: Present): Row[] {
  const [thing] = group.things
  const [product] = productsIn(group)
  const media = thing && mediaNamed(thing)
  const said = sayOf(group, present)
  const count =
    thing?.count ?? (thing?.isArticle ? new Set(old.map((row) => row.product)).size : old.length)
  return Array.from({ length: count }, (_, at) => old[at % old.length])
    .filter((row) => row !== undefined)
    .map((row) => ({
      ...row,
      media: media ?? row.media,
      product: product === undefined ? row.product : product,
      said: { ...row.said, ...said },
    }))
}

/** What is meant where no video or picture is named. */
export const usualThing: Thing & Told = { slugs: [], isArticle: true, ...nothingTold() }

export function addedRows(group: Group, rows: readonly Row[], present: Present): Row[] {
  const [thing = usualThing] = group.things
  const last =
    rowsMeant({ ...group, things: thing.nth === undefined ? [] : [thing] }, rows).at(-1) ??
    rows.at(-1)
  const media = mediaNamed(thing) ?? last?.media ?? present.media
  const isEach = group.signs.has('each')
  // "One more" is like the last one, and "also a picture" is of all that is planned.
  const isOfAll = (thing.media && thing.count === undefined) || isEach
  // "Also a picture" beside a picture of the mug is one more of the mug.
  const alike = isEach || !thing.isArticle ? [] : rows.filter((row) => row.media === media)
  const products =
    alike.length > 0
      ? [alike[0]?.product ?? null]
      : isOfAll
        ? present.products
        : [last?.product ?? null]
  const count =
    thing.isSame || (group.things.length === 0 && rows.length > 1 && present.products.length === 1)
      ? rows.length
      : thing.count
  return newRows(
    [{ ...group, things: [{ ...thing, ...(count && { count }) }] }],
    { ...present, media, products },
    [],
  )
}

const sayOf = (group: Group, { before }: Present, own = {}) => {
  const now = { ...before, ...own }
  const said = (told: Told | undefined) => (told && !isSilent(told) ? wishesOf(told, now) : {})
  const [thing] = group.things
  const isChosen = thing?.isThe && !thing.media
  return { ...(isChosen ? {} : said(thing)), ...said(group), ...said(group.runs.at(-1)) }
}

/** "Two pictures of the mug" and "make it three" say how many of them there are, and "the second one darker" how it is. */
export function told(group: Group, meant: readonly Row[], present: Present): Row[] {
  const {
    things: [thing],
    parts,
    runs,
    signs,
  } = group
  const isJustOne =
    signs.has('only') &&
    thing?.isThe &&
    !thing.media &&
    thing.nth === undefined &&
    runs.length === 0
  const count = isJustOne
    ? 1
    : thing?.nth === undefined
      ? (thing?.count ?? (thing?.isArticle && thing.media ? meant.length : undefined))
      : undefined
  const [product] = thing?.nth === undefined && !thing?.isOther ? [] : productsIn(group)
  const isEach = signs.has('each') && count !== undefined
  const all = isEach
    ? meant.flatMap((row) => Array.from({ length: count }, () => row))
    : Array.from({ length: count ?? meant.length }, (_, at) => meant[at % meant.length])
  return all.flatMap((row, at) => {
    if (!row) return []
    const part = parts[at]
    const said = {
      ...row.said,
      ...sayOf(group, present, row.own),
      ...(part && sayOf(part, present, row.own)),
    }
    // "Make that two, one of the lamp"
    const [own = product] = part ? productsIn(part) : []
    return { ...row, product: own === undefined ? row.product : own, said }
  })
}
