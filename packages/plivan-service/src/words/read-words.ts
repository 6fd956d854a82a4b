import { isSameMoney, sumsIn } from '@plivan/contract/money.ts'
import type { Earlier } from '../orders/job.ts'
import { isRising, type Offer, type Priced } from '../orders/offer.ts'
import type { Wishes } from '../orders/order.ts'
import { NOT_LISTED } from '../orders/product-callings.ts'
import { aboutOf, type Asking } from './about.ts'
import { withoutClashes } from './clashes.ts'
import { understoodParts, wordingOf } from './follow.ts'
import {
  type Group,
  isIndefinite,
  productOf,
  productsIn,
  type Run,
  type Spoken,
  togetherIn,
  toldIn,
} from './groups/group.ts'
import { groupsIn } from './groups/groups-in.ts'
import { meansResult, withPraise } from './groups/praise.ts'
import { wantsOtherIdea } from './intent.ts'
import { missingIn } from './missing.ts'
import { pricesApart, reducedIn } from './offered-products.ts'
import { withOneOfEach } from './one-of-each.ts'
import { withOnePrice } from './one-price.ts'
import type { Piece } from './pieces.ts'
import { piecesOf } from './read-pieces.ts'
import { withoutReplaced } from './replaced.ts'
import { changedRows } from './rows/changed-rows.ts'
import { isRefused } from './rows/plan-change.ts'
import { jobsOf, type Row, sharedBy, withoutShared, withWishesOfFilms } from './rows/row.ts'
import { wishesOf } from './rows/wishes-of.ts'
import { piecesWithPhoto } from './shown-on-photo.ts'

const NEW: Earlier = { jobs: [], isOpen: false }

/**
 * Reads a whole request. Returns what it asks for, and the words that were not understood or cannot
 * be followed.
 */
export function readWords(text: string, asking: Asking) {
  const { products, earlier = NEW } = asking
  const about = aboutOf(text, asking)
  const { senses, before } = about
  const isOther = earlier.isOpen && wantsOtherIdea(text)
  const read = asking.isBesidePhoto ? piecesWithPhoto(about) : piecesOf(about)
  const pieces = read.filter((piece) => !(isOther && isIdea(piece)))
  const told = about.isNew ? pieces : withPraise(pieces, senses, meansResult)
  const wanted = withOnePrice(withoutReplaced(told, about), about)
  const { kept, unread, sure } = understoodParts(
    withoutClashes(withOneOfEach(wanted, about)),
    about,
  )
  const spoken = groupsIn(kept)
  const changed = changedRows(spoken, earlier, before)
  const { rows: ordered, lost = [], isApart, isSpared, ...kind } = changed
  const rows = changed.isMore ? withWishesOfFilms(ordered) : ordered
  const shared = sharedBy(rows)
  const { price: _, ...wishes }: Wishes = {
    ...(isApart ? {} : shared),
    ...(isSpared ? {} : wishesOf([...(rows.length > 0 ? [] : toldOfAny(spoken)), spoken], before)),
  }
  const named = namedIn(spoken)
  const written = (wishes.lines ?? []).join('. ').toLowerCase()
  const reduced = reducedIn(kept, rows)
  const offer = { ...offerIn(spoken, rows), ...(reduced.length > 0 && { reduced }) }
  const beside = pricesIn(spoken)
  // In "A video of the mug, $20, and one of the lamp", the price is not part of the mug's group.
  const apart = pricesApart(kept, rows, offer)
  const prices = apart.length > beside.length ? apart : beside
  // In "a video of my scarf for $25 and one of the lamp", only the lamp is named.
  const withPrices = new Set([...named, ...prices.flatMap(({ about: slug }) => slug ?? [])])
  const missing = missingIn(kept, spoken, { rows, wishes, offer, prices })
  const left = [
    ...unread,
    ...lost.map(({ from, to }) => kept.slice(from, to + 1)),
    ...missing.map((piece) => [piece]),
  ].map((words) => wordingOf(words, about))
  // "$12, not $14" names no product, so it is about the one that costs $14 now.
  const sums = sumsIn(text).map(({ written }) => written)
  const priced = products.filter(
    ({ slug, price }) =>
      rows.some(({ product }) => product === slug) &&
      sums.some((sum) => sum !== offer.price && isSameMoney(sum, String(price))),
  )
  const spokenOf = [
    named,
    priced.map(({ slug }) => slug),
    rows.map(({ product }) => product ?? undefined),
  ]
  const [only, another] = new Set(spokenOf.find(({ length }) => length > 0))
  return {
    ...kind,
    jobs: jobsOf(withoutShared(rows, wishes)),
    own: [...new Set(rows.flatMap(({ said = {} }) => Object.keys(said)))].filter(
      (key) => !(key in wishes),
    ) as (keyof Wishes)[],
    wishes,
    offer,
    about: another === undefined ? only : undefined,
    together: togetherIn(spoken),
    prices: withPrices.size > 1 ? prices : [],
    sure,
    // "It is back in stock. Write “Back in stock”"
    unread: left.filter((words) => !written.includes(words) || words === ''),
  }
}

/**
 * In "I don't like this idea, another one please", "another one" means an idea, not another video.
 */
const isIdea = (piece: Piece) => piece.is === 'thing' && piece.thing.isMore && !piece.thing.media

const everyGroup = ({ groups }: Spoken): Group[] =>
  groups.flatMap((group) => [group, ...group.parts])

/**
 * Returns the wishes of a text that orders nothing yet: "I want one too, 20 seconds" does not say
 * of what.
 */
const toldOfAny = ({ groups }: Spoken) =>
  groups.filter((group) => !isRefused(group)).flatMap(toldIn)

const namedIn = (spoken: Spoken) => [
  ...new Set(
    everyGroup(spoken)
      .filter(({ signs }) => !signs.has('refuse'))
      .flatMap(productsIn)
      .flatMap((product) => product ?? []),
  ),
]

const isAtPlace = ({ things }: Group) => things.some(({ nth }) => nth !== undefined)

/**
 * An order has one occasion for all its results, so an occasion for only some of them cannot be
 * followed.
 */
const daysOfSome = ({ groups }: Spoken) =>
  groups
    .flatMap((group) => {
      const isPlace = isAtPlace(group) && groups.filter(isAtPlace).length > 1
      return groups.length > 1 && (isPlace || group.things.some(isIndefinite)) ? group : group.parts
    })
    .flatMap(({ offer, things }) => offer.occasion ?? things[0]?.offer.occasion ?? [])

/** Collects what is said about prices and sales anywhere in the text. */
function offerIn(spoken: Spoken, rows: readonly Row[]): Offer {
  const days = daysOfSome(spoken)
  // "Two videos, one with 20% off" and, if two are planned, "one with 20% off, the other without"
  const parts = spoken.groups.flatMap((group) =>
    group.things.some(({ count, media }) => count === 1 && !media) ? group : group.parts,
  )
  // In "the ferns are nearly gone, better do the vase", the remark does not apply to the vase.
  const isOrdered = ({ names }: Run) =>
    rows.length === 0 ||
    // "One picture of the mug and the lamp with 20% off" may show either product.
    rows.some(({ product }) => product === null) ||
    // "Everything is 15% off"
    names.some(
      (slugs) => slugs.length === 0 || rows.some(({ product }) => product === productOf(slugs)),
    )
  const groups = everyGroup(spoken).map((group) => ({
    ...group,
    runs: group.runs.filter(isOrdered),
  }))
  const all = [spoken, ...groups.flatMap(toldIn)].map((told) =>
    days.includes(told.offer.occasion ?? '')
      ? { offer: { ...told.offer, occasion: undefined } }
      : told,
  )
  const isForOne = parts.some(
    ({ offer, things }) => offer.saved ?? things.some((thing) => thing.offer.saved),
  )
  const [first] = pricesIn(spoken)
  const { isPriceShown, ...offer }: Offer = Object.assign({}, ...all.map((told) => told.offer))
  // "With the price, $25" gives the sum itself.
  const isShown = isPriceShown && !offer.price && !offer.oldPrice
  return {
    ...offer,
    // An old price is not shown if it is lower than the new one.
    ...(isRising(offer) && { oldPrice: undefined }),
    ...(first && { price: first.price }),
    ...(isForOne && { isForOne }),
    ...(isShown && { isPriceShown }),
  }
}

/** "The mug for $20 and the lamp for $118" gives each its own price. */
const pricesIn = (spoken: Spoken): Priced[] =>
  everyGroup(spoken).flatMap((group) =>
    group.runs.flatMap((run) => {
      const { price, oldPrice } = run.offer
      const products = price ? productsIn({ ...group, runs: [run] }) : []
      const isUnlisted = run.names.every((slugs) => slugs.length === 0)
      return products.map((product) => ({
        about: product ?? (isUnlisted ? NOT_LISTED : undefined),
        price: price ?? '',
        oldPrice,
      }))
    }),
  )
