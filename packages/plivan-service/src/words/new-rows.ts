import { type Before, SECONDS_MAX, SECONDS_MIN, type Wishes } from '../orders/order.ts'
import type { Media } from '../tickets/shop.ts'
import { type Group, nothingTold, type Spoken, tell, type Told } from './groups/group.ts'
import { linesAfter } from './lines-after.ts'
import type { Stretch, Thing } from './pieces.ts'
import type { Row } from './rows.ts'

/** What "a picture" and "one" are of, where the words name nothing else. */
export interface Present {
  media: Media
  products: readonly (string | null)[]
  before: Before
}

const MEDIA: Readonly<Record<string, Media>> = {
  video: 'video',
  story: 'video',
  image: 'image',
  post: 'image',
}

/** The length nearest to one that was asked for. */
const possible = (seconds: number) =>
  Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, Math.round(seconds)))

const secondsAfter = ({ times = 1, plus = 0 }: Stretch, seconds: number) =>
  possible(seconds * times + plus)

export const wishesOf = ({ wishes, stretch, lines }: Told, before: Before): Wishes => ({
  ...(stretch && { seconds: secondsAfter(stretch, before.seconds) }),
  ...wishes,
  ...(wishes.seconds !== undefined && { seconds: possible(wishes.seconds) }),
  ...(lines.length > 0 && linesAfter(lines, before)),
})

/** Of several that a word may mean, nobody knows which. */
export const productOf = (slugs: readonly string[]) =>
  slugs.length === 1 ? (slugs[0] ?? null) : null

/** "The mug … my mugs" are one product. */
function uniqueOf<Any extends { product: unknown }>(names: readonly Any[]) {
  return names.filter(
    ({ product }, at) => names.findIndex((each) => each.product === product) === at,
  )
}

const namesOf = ({ runs, signs }: Group) =>
  uniqueOf(
    runs.flatMap((run) =>
      run.names.flatMap((slugs) =>
        (signs.has('each') ? slugs : [productOf(slugs)]).map((product) => ({ product, run })),
      ),
    ),
  )

/** "A square picture of the mug, and the same for the lamp": only prices and sales are not the same. */
function thingLike({ things, runs, ...group }: Group): Thing & Told {
  const like = { ...things.at(-1), ...nothingTold(), slugs: [] }
  for (const { wishes, stretch, lines } of [things.at(-1) ?? like, group, ...runs.slice(-1)])
    tell(like, { wishes, stretch, lines })
  return like
}

/** The videos and pictures that some words order anew. */
export function newRows(
  groups: readonly Group[],
  present: Present,
  mentioned: Spoken['mentioned'],
): Row[] {
  const told = mentioned.map(productOf)
  // "2 mug and 1 lamp picture" are three pictures.
  const [named] = groups.flatMap(({ things }) => things.flatMap((thing) => mediaNamed(thing) ?? []))
  let media = named ?? present.media
  const [first] = groups
  // "The lamp" alone is one video of it.
  if (first && groups.every(({ things }) => things.length === 0))
    return rowsOfThing({ slugs: [], isArticle: true, ...nothingTold() }, first, {
      media,
      products: groups.flatMap(namesOf),
      before: present.before,
    })
  const all = withLooseNames(groups)
  const names = all.map(namesOf)
  // "A video and a picture of the lamp": what is not said before is said behind.
  const behind = told.length > 0 ? undefined : names.find(({ length }) => length > 0)
  let last: { product: string | null; run: Told | undefined }[] | undefined = behind
  return all.flatMap((group, at) => {
    const own = names[at] ?? []
    if (own.length > 0) last = own
    // "A picture of the mug in square and another one, wide": what is said of the first is not said of the other.
    else if (at > 0) last = last?.map(({ product }) => ({ product, run: undefined }))
    // "A mug video, a lamp video, and a picture of each"
    const isEach = group.signs.has('each') && group.runs.length === 0
    const named = isEach && last ? uniqueOf(names.flat()) : last
    // "One more picture" is of one of them, and "pictures too" are of all.
    const isOne =
      !isEach &&
      !group.signs.has('each') &&
      group.things.every(({ count, isArticle }) => count !== undefined || isArticle)
    const there = isOne ? present.products.slice(0, 1) : present.products
    const usual = told.length > 0 ? told : there
    const products = named ?? usual.map((product) => ({ product, run: undefined }))
    const things = group.things.map((thing) => {
      // "The same for the mug"
      const like = thing.isSame ? all[at - 1] : undefined
      return like ? thingLike(like) : thing
    })
    return things.flatMap((thing) => {
      media = mediaOf(thing, media)
      return rowsOfThing(thing, group, { media, products, before: present.before })
    })
  })
}

/** "A video of the mug. Don't forget the lamp!" is of both, and "the lamp, the mug. Two videos" too. */
function withLooseNames(groups: readonly Group[]) {
  const all: Group[] = []
  let loose: Group['runs'] = []
  for (const group of groups) {
    const last = all.at(-1)
    if (group.things.length > 0) {
      // "The mug, and a picture of the lamp" are two pictures.
      const isListed = loose.length > 0 && group.signs.has('and')
      all.push({
        ...group,
        runs: [...(group.runs.length === 0 || isListed ? loose : []), ...group.runs],
      })
      loose = []
    } else if (last) {
      // "A video of my new soap. Green Hill" tells its name.
      const isNamed = last.runs.some(({ names }) => names.some((slugs) => slugs.length > 0))
      all[all.length - 1] = { ...last, runs: [...(isNamed ? last.runs : []), ...group.runs] }
    } else loose = [...loose, ...group.runs]
  }
  return all
}

/** An "ad" may be either. */
export const mediaNamed = ({ media }: Thing) => (media ? MEDIA[media] : undefined)
const mediaOf = (thing: Thing, usual: Media) => mediaNamed(thing) ?? usual

interface Named {
  media: Media
  products: { product: string | null; run: Told | undefined }[]
  before: Before
}

function rowsOfThing(thing: Thing & Told, group: Group, { media, products, before }: Named): Row[] {
  const parts = group.things.length === 1 ? partsOf(group.parts, thing.count ?? 0) : []
  const isOne = thing.count === undefined && (thing.isArticle || parts.length === 0)
  const count = Math.max(thing.count ?? (isOne ? 1 : 0), parts.length)
  const isTogether = group.signs.has('all')
  const about = isTogether ? [{ product: null, run: undefined }] : products
  const number = group.signs.has('each') ? count * about.length : Math.max(count, about.length)
  return Array.from({ length: number }, (_, at) => {
    const part = parts[at]
    const own = part && namesOf(part)[0]
    const { product, run } = own ?? about[at % about.length] ?? { product: null, run: undefined }
    // A post and a story of "two pictures" are pictures.
    const isFixed = thing.media === 'video' || thing.media === 'image'
    const partMedia = part?.things[0] && !isFixed ? mediaOf(part.things[0], media) : media
    const said = [thing, group, run, part, part?.things[0]].flatMap((told) =>
      told ? wishesOf(told, before) : [],
    )
    return { media: partMedia, product, own: {}, said: Object.assign({}, ...said) as Wishes }
  })
}

/** Each of those that are told apart, at its place in the row. */
function partsOf(parts: readonly Group[], all: number) {
  const row: (Group | undefined)[] = []
  for (const part of parts) {
    const [thing] = part.things
    const count = thing?.count ?? 1
    if (thing?.nth !== undefined && thing.nth >= 0) row[thing.nth] = part
    else if (thing?.isOther) for (let at = 0; at < all; at += 1) row[at] ??= part
    else for (let made = 0; made < count; made += 1) row.push(part)
  }
  return Array.from(row)
}
