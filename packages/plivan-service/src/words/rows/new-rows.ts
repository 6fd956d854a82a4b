import type { Media } from '@plivan/contract/records/variant.ts'
import type { Before } from '../../orders/order.ts'
import {
  type Group,
  isInOne,
  mediaOf,
  nothingTold,
  productOf,
  type Spoken,
  type Told,
} from '../groups/group.ts'
import type { Thing } from '../pieces.ts'
import type { Row } from './row.ts'
import { wishesOf } from './wishes-of.ts'

/** What "a picture" and "one" refer to if the text names nothing else */
export interface PresentState {
  media: Media
  products: readonly (string | null)[]
  before: Before
  /** What "one" means after a mere mention: "our pictures are old. A new one of the lamp" */
  one?: Media | undefined
  /** Whether all planned results show the price */
  isPriceShown?: boolean | undefined
}

/** A product, and what is said about it */
interface Named {
  product: string | null
  run?: Told
}

/** "The mug … my mugs" name one product. */
const uniqueOf = (names: readonly Named[]) =>
  names.filter(({ product }, at) => names.findIndex((each) => each.product === product) === at)

const namesOf = ({ runs, signs }: Group): Named[] =>
  uniqueOf(
    runs.flatMap((run) =>
      run.names.flatMap((slugs) =>
        (signs.has('each') ? slugs : [productOf(slugs)]).map((product) => ({ product, run })),
      ),
    ),
  )

/** The default if no video or picture is named: one result of either kind */
export const usualThing: Thing & Told = { slugs: [], isArticle: true, ...nothingTold() }

/** Returns the new videos and pictures that a text orders. */
export function newRows(
  groups: readonly Group[],
  present: PresentState,
  mentioned: Spoken['mentioned'] = [],
): Row[] {
  const all = withLooseNames(groups)
  const names = all.map(namesOf)
  const everyName = uniqueOf(all.flatMap((group) => [group, ...group.parts]).flatMap(namesOf))
  // "2 mug and 1 lamp picture" means three pictures.
  let media = all.flatMap(({ things }) => things.flatMap((thing) => mediaOf(thing) ?? []))[0]
  // In "a video and a picture of the lamp", the video shows the product that is named later.
  let last: Named[] | undefined =
    mentioned.length > 0
      ? mentioned.map((slugs) => ({ product: productOf(slugs) }))
      : names.find(({ length }) => length > 0)
  return all.flatMap((group, at) => {
    const own = names[at] ?? []
    const isEach = group.signs.has('each')
    if (own.length > 0) last = own
    // "A picture of the mug in square and another one, wide": what is said about the first does not
    // apply to the other.
    else if (at > 0) last = last?.map(({ product }) => ({ product }))
    // "A mug video, a lamp video, and a picture of each"
    const isOfAll = isEach && own.length === 0 && group.parts.length === 0 && everyName.length > 0
    // "One more picture" shows one of the products, and "pictures too" show all of them.
    const isOne =
      !isEach && group.things.every(({ count, isArticle }) => count !== undefined || isArticle)
    const there = isOne ? present.products.slice(0, 1) : present.products
    const products = isOfAll ? everyName : (last ?? there.map((product) => ({ product })))
    return group.things.flatMap((thing) => {
      media = mediaOf(thing) ?? media
      // "The same for the mug"
      const before = thing.isSame ? all[at - 1] : undefined
      return rowsOfThing(before ? thingLike(before) : thing, group, {
        media: media ?? (thing === usualThing ? undefined : present.one) ?? present.media,
        products,
        before: present.before,
      })
    })
  })
}

/**
 * "A square picture of the mug, and the same for the lamp": everything but prices and sales is the
 * same.
 */
const thingLike = ({ things }: Group): Thing & Told => ({
  ...usualThing,
  ...things.at(-1),
  slugs: [],
  offer: {},
})

/**
 * "A video of the mug. Don't forget the lamp!" is about both, and so is "the lamp, the mug. Two
 * videos".
 */
function withLooseNames(groups: readonly Group[]): Group[] {
  const all: Group[] = []
  let loose: Group['runs'] = []
  for (const group of groups) {
    const last = all.at(-1)
    if (group.things.length > 0) {
      // "The mug, and a picture of the lamp" means two pictures.
      const isListed = group.runs.length === 0 || group.signs.has('and')
      all.push({ ...group, runs: [...(isListed ? loose : []), ...group.runs] })
      loose = []
    } else if (last) {
      // "A video of my new soap. Green Hill" gives the soap's name.
      const isNamed = last.runs.some(({ names }) => names.some((slugs) => slugs.length > 0))
      all[all.length - 1] = { ...last, runs: [...(isNamed ? last.runs : []), ...group.runs] }
    } else loose = [...loose, ...group.runs]
  }
  // "The lamp" alone orders one video of it.
  const [first] = groups
  return first && all.length === 0 ? [{ ...first, things: [usualThing], runs: loose }] : all
}

interface Of {
  media: Media
  products: readonly Named[]
  before: Before
}

function rowsOfThing(thing: Thing & Told, group: Group, { media, products, before }: Of): Row[] {
  const parts = group.things.length === 1 ? partsOf(eachApart(group), thing.count ?? 0) : []
  const isOne = thing.count === undefined && (thing.isArticle || parts.length === 0)
  // "Some ads. Start with a video" orders as many ads as are described.
  const isSome = thing.isArticle && thing.media === 'ad' && parts.length > 0
  const count = isSome ? parts.length : Math.max(thing.count ?? (isOne ? 1 : 0), parts.length)
  // "The mug and the lamp in one video"
  const about = isInOne(group) ? [{ product: null, run: group.runs.at(-1) }] : products
  const number = group.signs.has('each') ? count * about.length : Math.max(count, about.length)
  return Array.from({ length: number }, (_, at) => {
    const part = parts[at]
    const own = part && namesOf(part)[0]
    const { product, run }: Named = own ?? about[at % about.length] ?? { product: null }
    const [partThing] = part?.things ?? []
    // In "two pictures, a post and a story", both are pictures.
    const isFixed = thing.media === 'video' || thing.media === 'image'
    const said = [thing, group, run, part, partThing].filter((told) => told !== undefined)
    return {
      media: (partThing && !isFixed && mediaOf(partThing)) || media,
      product,
      own: {},
      said: wishesOf(said, before),
    }
  })
}

/** "Six pictures, two each of the mug, the vase and the lamp" */
const eachApart = ({ parts, signs }: Group) =>
  parts.flatMap((part) =>
    signs.has('each') && part.runs.length > 0
      ? part.runs.flatMap((run) =>
          run.names.map((slugs) => ({ ...part, runs: [{ ...run, names: [slugs] }] })),
        )
      : part,
  )

/**
 * Returns which part describes each result, in the order of the results. Undefined where none does.
 */
export function partsOf(parts: readonly Group[], all: number) {
  const row: (Group | undefined)[] = []
  for (const part of parts) {
    const [{ count = 1, nth = -1, isOther }] = [part.things[0] ?? usualThing]
    if (nth >= 0) row[nth] = part
    else if (isOther) for (let at = 0; at < all; at += 1) row[at] ??= part
    else for (let made = 0; made < count; made += 1) row.push(part)
  }
  return Array.from(row)
}
