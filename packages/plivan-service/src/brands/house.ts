import type { Service } from '../module.ts'
import { productId } from '../products/stored-product.ts'
import { factsOf } from '../reading/sentences.ts'
import { logoId } from '../stickers/stickers-module.ts'
import type { Stored } from '../store/tables.ts'
import { DEMO_SHOP_NAME, type House } from '../tickets/shop.ts'
import { brandDisplayName } from './brand-pictures.ts'

/**
 * Returns the name and logo for an organisation's ads: those of the product's brand, of the
 * organisation's newest brand or of the organisation itself. An uploaded logo replaces that of the
 * organisation's own brand, unless the brand is newer.
 */
export function houseOf(
  { store }: Pick<Service, 'store'>,
  organizationId: string,
  slug: string | null = null,
): House {
  const isOf = (record: { organizationId: string }) => record.organizationId === organizationId
  const product = store.get('products', productId(organizationId, slug ?? ''))
  const brands = store.all('brands').filter(isOf)
  const { domain } = store.get('organizations', organizationId) ?? {}
  // A product on the organisation's own website does not belong to one of its other brands.
  const isOurs = isOnSite(product?.link, domain)
  const brand =
    brandSelling(brands, product?.link) ?? (isOurs ? undefined : usualBrand(brands, product))
  const isMain = ({ link }: Stored<'brands'>) => isOnSite(link, domain)
  const isBeside = brand && !isMain(brand) && brands.some(isMain)
  const own = store.get('stickers', logoId(organizationId))
  const isOwn = own && !(brand?.logoUrl && (isBeside || brand.createdAt > own.updatedAt))
  const logoUrl = isOwn ? own.url : brand?.logoUrl
  const logo = logoUrl ? pathOf(logoUrl) : null
  if (brand) return { name: brandDisplayName(brand.name), logo }
  if (store.all('products').some((product) => isOf(product) && product.source === 'pack')) {
    return { name: DEMO_SHOP_NAME, logo }
  }
  return { name: store.get('organizations', organizationId)?.name ?? '', logo }
}

/** Returns the organisation's brand profile as a list of sentences. */
export function brandFacts({ store }: Pick<Service, 'store'>, organizationId: string) {
  const { tagline, about } = store.get('organizations', organizationId)?.brand ?? {}
  return [tagline, about].flatMap((said) => factsOf(said ?? null))
}

/** Returns the brand whose website contains the page. */
const brandSelling = (brands: Stored<'brands'>[], page: string | null | undefined) =>
  brands.findLast(({ link }) => page && siteOf(link) === siteOf(page)) ??
  brands.findLast(({ link }) => isOnSite(page, siteOf(link)))

/** Subdomains such as "shop.mugs.example" count too. */
const isOnSite = (page: string | null | undefined, site: string | null | undefined) =>
  Boolean(site) && `.${siteOf(page)}`.endsWith(`.${site}`)

/** The newest brand that existed when the product was added. */
const usualBrand = (brands: Stored<'brands'>[], product: Stored<'products'> | undefined) =>
  product
    ? (brands.findLast(({ createdAt }) => createdAt <= product.createdAt) ?? brands[0])
    : brands.at(-1)

const siteOf = (link: string | null | undefined) =>
  /^https?:\/\/(?:www\.)?([^/?#]+)/.exec(link ?? '')?.[1]

const pathOf = (address: string) => new URL(address).pathname
