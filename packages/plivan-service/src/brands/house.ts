import type { Service } from '../module.ts'
import { logoOf } from '../stickers/stickers-module.ts'
import type { House } from '../tickets/shop.ts'
import { ownName } from './brand-pictures.ts'

/** Whose name and logo stand in an organisation's ads: its newest brand, or else itself. */
export function houseOf({ store }: Pick<Service, 'store'>, organizationId: string): House {
  const isOf = (record: { organizationId: string }) => record.organizationId === organizationId
  const brand = store.all('brands').findLast(isOf)
  if (brand) return { name: ownName(brand.name), logo: brand.logoUrl && pathOf(brand.logoUrl) }
  const own = logoOf(store, organizationId)
  const logo = own && pathOf(own)
  if (store.all('products').some((product) => isOf(product) && product.source === 'pack')) {
    return { name: 'Fern & Ember', logo }
  }
  return { name: store.get('organizations', organizationId)?.name ?? '', logo }
}

const pathOf = (address: string) => new URL(address).pathname
