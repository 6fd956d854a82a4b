import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { groupOfProduct } from '../operations/create-campaign.ts'
import type { CampaignsData, GroupView } from '../state/campaigns-data.ts'

/** What a new campaign advertises. It determines the campaign's name and group. */
export interface Subject {
  id: string
  name: string
  product?: CreativeProduct
  group?: GroupView
}

const productSubject = (product: CreativeProduct, data: CampaignsData | null): Subject => {
  const groupId = data && groupOfProduct(data, product.slug)
  const group = data?.groups.find(({ id }) => id === groupId)
  return { id: `product ${product.slug}`, name: product.name, product, ...(group && { group }) }
}

/** Lists all products, then the groups. */
export const subjectsOf = (
  products: readonly CreativeProduct[],
  data: CampaignsData | null,
): Subject[] => [
  ...products.map((product) => productSubject(product, data)),
  ...(data?.groups ?? []).flatMap((group) =>
    group.name.trim() && !group.archived
      ? [{ id: `group ${group.id}`, name: group.name.trim(), group }]
      : [],
  ),
]

interface Wanted {
  productId?: string | undefined
  groupId?: string | undefined
}

/**
 * Returns the subject that the dialog was opened for. For a group with a product, that is the
 * product, unless a campaign already has its name.
 */
export function subjectFor(
  subjects: readonly Subject[],
  { productId, groupId }: Wanted,
  isTaken: (name: string) => boolean,
) {
  const group = subjects.find((subject) => subject.id === `group ${groupId}`)
  const slug = productId ?? group?.group?.productId
  const product = subjects.find((subject) => slug && subject.id === `product ${slug}`)
  return product && (!group || !isTaken(product.name)) ? product : group
}

/**
 * A product's campaign joins the group that the dialog was opened for, unless that group has its
 * own product.
 */
export const groupOf = ({ product, group }: Subject, opened: GroupView | undefined) =>
  product && opened && !opened.productId ? opened : group
