import {
  type Group,
  isChosen,
  meansExisting,
  mediaOf,
  nothingTold,
  productsIn,
} from '../groups/group.ts'
import { newRows, type PresentState, usualThing } from './new-rows.ts'
import { addedRows, replacementRows, replacedBy, rowsAfterWishes } from './plan-rows.ts'
import type { Row } from './row.ts'
import { rowsMeant } from './rows-meant.ts'

/** A plan while a request changes it */
export interface Planning {
  rows: readonly Row[]
  /** Refused or replaced rows, whose places new rows may take */
  gone: readonly Row[]
  /** Rows that the request has mentioned */
  kept: Set<Row>
  /** "The vase instead of the mug" */
  isSwap: boolean
  present: PresentState
}

/**
 * The new rows, and the old rows that they replace. Without old rows, the new ones are added at the
 * end.
 */
interface Step {
  old: readonly Row[]
  next: readonly Row[]
  isMore?: boolean
}

/** Returns the change that a group asks for, or undefined if another rule has to decide. */
type Rule = (group: Group, plan: Planning, isAdding: boolean) => Step | undefined

const leftOf = ({ rows, gone }: Planning) => rows.filter((row) => !gone.includes(row))

/**
 * Refused results still count: in "drop the first, the third darker", the third keeps its number.
 */
const meantIn = ({ rows, gone }: Planning, group: Group) =>
  rowsMeant(group, rows).filter((row) => !gone.includes(row))

/** "Add a picture" */
const add: Rule = (group, plan, isAdding) => {
  const left = leftOf(plan)
  if (!isAdded(group, isAdding && !plan.isSwap && plan.gone.length === 0, left)) return undefined
  const next = addedRows(group, left.length > 0 ? left : plan.rows, plan.present)
  return { old: [], next, isMore: true }
}

/** "Instead of the mug take the vase" */
const takePlace: Rule = (group, plan) => {
  const { gone, isSwap, present } = plan
  const meant = meantIn(plan, group)
  // "Change the mug to the lamp" if the plan already has a lamp
  const isOther = meant.length === 0 || !meansExisting(group) || group.signs.has('becomes')
  return gone.length > 0 && isOther && (isSwap || !isCounted(group, meant))
    ? { old: gone, next: replacementRows(gone, group, present) }
    : undefined
}

/** "Pictures instead", "the mug as a picture" */
const turn: Rule = (group, { rows, kept, present }) => {
  const isTurned = group.signs.has('becomes')
  if (!isTurned && !group.signs.has('instead')) return undefined
  const [thing, another] = group.things
  // "A video and a picture instead", "replace both with a video of the mug"
  const isCounted = group.turned?.length === 0 && (thing?.isArticle ?? thing?.count) !== undefined
  if (isTurned ? isCounted : another) return { old: rows, next: newRows([group], present) }
  // "Two pictures of the mug and one of the lamp instead"
  if (!isTurned && rows.every((row) => kept.has(row)))
    return { old: [], next: newRows([group], present) }
  const turned = isTurned ? rowsMeant({ ...group, things: group.turned ?? [] }, rows) : []
  const old = turned.length > 0 ? turned : replacedBy(group, rows)
  return { old, next: replacementRows(old, group, present) }
}

/** "The mug darker", "two videos" */
const tellMore: Rule = (group, plan) => {
  const meant = meantIn(plan, group)
  if (meant.length === 0) return undefined
  // In a plan for the teapot, "the teapot and the mug" asks for both.
  const next = rowsAfterWishes(group, meant, plan.present)
  const missing = productsIn(group).filter(
    (product) =>
      product &&
      meansExisting(group) &&
      ![...plan.rows, ...next].some((row) => row.product === product),
  )
  const added = missing.flatMap((product) => {
    const runs = [{ ...nothingTold(), ...group.runs[0], names: [[product ?? '']] }]
    return replacementRows(meant.slice(0, 1), { ...group, runs }, plan.present)
  })
  return { old: meant, next: [...next, ...added] }
}

/** "Sorry, I meant the mug", and "make them pictures", which keeps the number of results */
const replaceAll: Rule = (group, { rows, present }) => {
  const [thing, another] = group.things
  const isProduct = !thing && productsIn(group).length === 1
  const isKind =
    thing?.media && !another && !thing.count && !thing.isArticle && group.runs.length === 0
  return isProduct || isKind
    ? { old: rows, next: replacementRows(rows, group, present) }
    : undefined
}

/**
 * "The picture should be of the vase" and "one of them of the vase" leave the others as they are.
 */
const showAnother: Rule = (group, { rows, present }) => {
  const [thing] = group.things
  const isSome = thing?.isThe || (thing?.count !== undefined && !thing.media)
  const [product, another] = productsIn(group)
  const isNew = product && !another && rows.every((row) => row.product !== product)
  if (!isSome || !isNew) return undefined
  const old = rowsMeant({ ...group, runs: [] }, rows)
  return old.length > 0 && old.length < rows.length
    ? { old, next: replacementRows(old, group, present) }
    : undefined
}

/** "A video of the vase" is a new order. */
const orderAnew: Rule = (group, { rows, kept, present }) => {
  const old = rows.filter((row) => !kept.has(row))
  return { old, next: newRows([group], present) }
}

/** The first rule that returns a change decides. */
export const PLAN_RULES: readonly Rule[] = [
  add,
  takePlace,
  showAnother,
  turn,
  tellMore,
  replaceAll,
  orderAnew,
]

/** If the plan has videos, "two videos" sets their number. */
const isCounted = ({ things: [thing] }: Group, meant: readonly Row[]) =>
  (thing?.media !== undefined || thing?.count !== undefined) && meant.length > 0

/** "Also a picture", "one more", "the same for the mug", "and one for the vase" */
function isAdded(group: Group, isAdding: boolean, rows: readonly Row[]) {
  const { things, runs, signs, turned } = group
  if (turned || signs.has('this')) return false
  const [thing = usualThing] = things
  const products = productsIn(group)
  const isOf = ({ media, product }: Row) =>
    (mediaOf(thing) ?? media) === media && products.includes(product)
  const isNew = products.length > 0 && !rows.some(isOf)
  const isThing = things.some((each) => !isChosen(each))
  return (
    (signs.has('also') && (isThing || isNew)) ||
    things.some(({ isMore, isSame }) => isMore || (isSame && runs.length > 0)) ||
    (signs.has('and') && isAdding && (isThing || isNew))
  )
}
