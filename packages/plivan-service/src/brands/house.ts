import type { Service } from '../module.ts'
import { productId } from '../products/stored-product.ts'
import { factsOf } from '../reading/sentences.ts'
import { logoId } from '../stickers/stickers-module.ts'
import type { Stored } from '../store/tables.ts'
import { DEMO_SHOP_NAME, type House } from '../tickets/shop.ts'
import { ownName } from './brand-pictures.ts'

/**
 * Whose name and logo stand in an organisation's ads: the product's brand, or else its newest one, or
 * itself. A logo that somebody uploaded since takes the place of the brand's.
 */
export function houseOf(
  { store }: Pick<Service, 'store'>,
  organizationId: string,
  slug: string | null = null,
): House {
  const isOf = (record: { organizationId: string }) => record.organizationId === organizationId
  const product = store.get('products', productId(organizationId, slug ?? ''))
  const brand = brandOf(store.all('brands').filter(isOf), product)
  const own = store.get('stickers', logoId(organizationId))
  const isOwn = own && !(brand?.logoUrl && brand.createdAt > own.updatedAt)
  const logoUrl = isOwn ? own.url : brand?.logoUrl
  const logo = logoUrl ? pathOf(logoUrl) : null
  if (brand) return { name: ownName(brand.name), logo }
  if (store.all('products').some((product) => isOf(product) && product.source === 'pack')) {
    return { name: DEMO_SHOP_NAME, logo }
  }
  return { name: store.get('organizations', organizationId)?.name ?? '', logo }
}

/** What an organisation's brand profile says, as sentences. */
export function aboutOf({ store }: Pick<Service, 'store'>, organizationId: string) {
  const { tagline, about } = store.get('organizations', organizationId)?.brand ?? {}
  return [tagline, about].flatMap((said) => factsOf(said ?? null))
}

/** That of the website that sells it, or else the newest that was there when it was added. */
function brandOf(brands: Stored<'brands'>[], product: Stored<'products'> | undefined) {
  if (!product) return brands.at(-1)
  const site = siteOf(product.link ?? '')
  return (
    brands.findLast(({ link }) => site !== undefined && siteOf(link) === site) ??
    brands.findLast(({ createdAt }) => createdAt <= product.createdAt) ??
    brands[0]
  )
}

const siteOf = (link: string) => /^https?:\/\/(?:www\.)?([^/?#]+)/.exec(link)?.[1]

const pathOf = (address: string) => new URL(address).pathname
