import { MARKETING_RULE_MAX, type Rule } from '@plivan/contract/records/account.ts'
import { z } from 'zod'
import type { Service, ServiceModule } from '../module.ts'
import { productsNamed } from '../orders/product-names.ts'
import { productsOf } from '../products/stored-product.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/** A rule that applies to all ads of an organisation, or to those for one product. */
export interface StandingRule {
  id: string
  organizationId: string
  /** The product's name, or null for every product. */
  product: string | null
  text: string
  /** The name of the member who saved it last. */
  updatedBy: string
}

const SaveSchema = z.object({
  product: z.string().trim().min(1).nullable(),
  text: z.string().max(MARKETING_RULE_MAX),
})

/** Names match regardless of upper and lower case. */
const keyOf = (product: string | null) => product?.trim().toLowerCase() ?? ''

const rulesOf = (store: Store, organizationId: string) =>
  store.all('standingRules').filter((rule) => rule.organizationId === organizationId)

const ruleId = (organizationId: string, product: string | null) =>
  `${organizationId}/${keyOf(product)}`

/** The rules for ads of a product, one by one, starting with those for every product. */
export function rulesFor(store: Store, organizationId: string, slug: string | null) {
  const products = productsOf(store, organizationId)
  // Rules for "mugs" apply to the Speckle mug, unless another product has exactly that name.
  const isNamed = (name: string) => {
    const namesake = products.find((product) => keyOf(product.name) === keyOf(name))
    return namesake
      ? namesake.slug === slug
      : productsNamed(`of ${name}`, products).some((named) => named === slug)
  }
  return rulesOf(store, organizationId)
    .filter(({ product }) => product === null || isNamed(product))
    .toSorted((a, b) => Number(a.product !== null) - Number(b.product !== null))
    .flatMap(({ text }) => text.split('\n'))
    .map((line) => line.trim())
    .filter(Boolean)
}

/** Moves the rules of a renamed product to its new name, after any that exist under that name. */
export function renameRules(
  store: Store,
  change: Change,
  { organizationId, name }: { organizationId: string; name: string },
  next: string,
) {
  const held = store.get('standingRules', ruleId(organizationId, name))
  if (!held) return
  const id = ruleId(organizationId, next)
  const there = id === held.id ? undefined : store.get('standingRules', id)
  const text = there ? `${there.text}\n${held.text}` : held.text
  change.remove('standingRules', held.id)
  change.put('standingRules', { ...held, id, product: next, text }, held.updatedAt)
}

export function createStandingRulesModule({ store }: Service): ServiceModule {
  return {
    name: 'standing-rules',
    records: { edition: 1, tables: ['standingRules'] },
    routes: {
      'GET /api/rules': ({ organization }) => ({
        rules: rulesOf(store, organization.id).map(answerOf),
      }),
      'PUT /api/rules'({ account, organization, body }) {
        const { product, text } = body(SaveSchema)
        const id = ruleId(organization.id, product)
        return store.commit((change) => {
          const rule = {
            id,
            organizationId: organization.id,
            product,
            text,
            updatedBy: account.name,
          }
          const saved = answerOf(change.put('standingRules', rule))
          if (!text.trim()) change.remove('standingRules', id)
          return saved
        })
      },
    },
  }
}

const answerOf = ({ product, text, updatedAt, updatedBy }: Stored<'standingRules'>): Rule => ({
  product,
  text,
  updatedAt,
  updatedBy,
})
