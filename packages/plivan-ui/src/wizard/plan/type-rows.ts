import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { AI_PICK_TYPE, type CreativeKind, CUSTOM_TYPE, type DraftType } from './draft.ts'
import { MAX_COUNT } from './options.ts'
import { productTypesFor } from './product-types.ts'

type Rows = readonly DraftType[]
type Counts = Readonly<Record<string, number>>
type OwnType = Pick<DraftType, 'label' | 'n'>

export const sumTypes = (types: Rows) => types.reduce((sum, { n }) => sum + n, 0)

export const countsOf = (types: Rows): Counts =>
  Object.fromEntries(types.map(({ id, n }) => [id, n]))

export const customTypeOf = (types: Rows): OwnType | undefined =>
  types.find(({ id }) => id === CUSTOM_TYPE)

/** The row with the highest count, or the first of them in a tie. */
export const largest = (types: Rows, except?: string) =>
  types
    .filter(({ id, n }) => n > 0 && id !== except)
    .reduce<DraftType | undefined>((most, row) => (most && most.n >= row.n ? most : row), undefined)

/** Adds `by` to the count of one type. */
export const changeTypeCount = (types: Rows, id: string, by: number): Rows =>
  types.map((row) => (row.id === id ? { ...row, n: Math.max(row.n + by, 0) } : row))

/** What decides which types a plan has, and how many of each. */
export interface TypesInput {
  product: CreativeProduct
  kind: CreativeKind
  aiPick: boolean
  counts: Counts
  custom?: OwnType | undefined
}

function typesOf({ product, kind, aiPick, counts, custom }: TypesInput): Rows {
  const offered = productTypesFor(product, kind, { aiPick }).map(({ id, label }) => ({
    id,
    label,
    n: Math.max(counts[id] ?? 0, 0),
  }))
  return custom?.label
    ? [...offered, { id: CUSTOM_TYPE, label: custom.label, n: Math.max(custom.n, 0) }]
    : offered
}

/** The types of a plan. Videos without a type go to the service's pick, if that is offered. */
export function typesForProduct(input: TypesInput & { count: number }): Rows {
  const rows = typesOf(input)
  const offered = rows.filter(({ id }) => id !== CUSTOM_TYPE)
  const [first, second] = offered
  const gap = input.count - sumTypes(rows)
  if (input.kind === 'image' || !first || gap <= 0) return rows
  if (first.id === AI_PICK_TYPE) return changeTypeCount(rows, first.id, gap)
  const forFirst = first.n === 0 ? 1 : 0
  const rest = largest(offered, first.id) ?? second ?? first
  return changeTypeCount(changeTypeCount(rows, first.id, forFirst), rest.id, gap - forFirst)
}

/**
 * Adds one to a type. Fills a gap in the plan if there is one, else takes one from the largest
 * other type. Without either, the plan grows by one.
 */
export function addOne(types: Rows, count: number, id: string): { types: Rows; count: number } {
  if (!types.some((row) => row.id === id)) return { types, count }
  const more = changeTypeCount(types, id, 1)
  if (sumTypes(types) < count) return { types: more, count }
  const giver = largest(types, id)
  if (giver) return { types: changeTypeCount(more, giver.id, -1), count }
  return { types: more, count: Math.min(count + 1, MAX_COUNT) }
}
