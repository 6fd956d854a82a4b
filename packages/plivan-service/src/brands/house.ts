import type { Service } from '../module.ts'
import { logoId } from '../stickers/stickers-module.ts'
import { DEMO_SHOP_NAME, type House } from '../tickets/shop.ts'
import { ownName } from './brand-pictures.ts'

/**
 * Whose name and logo stand in an organisation's ads: its newest brand, or else itself. A logo that
 * somebody uploaded since takes the place of the brand's.
 */
export function houseOf({ store }: Pick<Service, 'store'>, organizationId: string): House {
  const isOf = (record: { organizationId: string }) => record.organizationId === organizationId
  const brand = store.all('brands').findLast(isOf)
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

const pathOf = (address: string) => new URL(address).pathname
