import { currenciesOf } from '@plivan/contract/currencies.ts'
import { sumsIn } from '@plivan/contract/money.ts'
import { houseOf } from '../../brands/house.ts'
import type { Service } from '../../module.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Store } from '../../store/store.ts'
import { type MetaAssets, newShopAssets, SHOP_ASSETS } from '../account/meta-world.ts'

const NO_NAME = 'My shop'

/** Returns what an organisation owns at Meta. Only the demo shop has advertised before. */
export function assetsOf(
  service: Pick<Service, 'store' | 'media'>,
  organizationId: string,
): MetaAssets {
  // Connecting again keeps the ad account and its currency.
  const link = service.store.get('metaLinks', organizationId)
  if (link) return link.assets
  const products = productsOf(service.store, organizationId)
  if (products.some(({ source }) => source === 'pack')) return SHOP_ASSETS
  const priced = products.find((product) => product.currency)?.currency
  const currency = priced ?? currencyInChats(service.store, organizationId) ?? 'USD'
  const name = houseOf(service, organizationId).name || NO_NAME
  return newShopAssets({ organizationId, name, currency })
}

/**
 * Products from a chat have no price, but a request in the chat may contain an amount that shows
 * the currency.
 */
const currencyInChats = (store: Store, organizationId: string) =>
  store
    .all('tickets')
    .filter((ticket) => ticket.organizationId === organizationId)
    .flatMap(({ requests }) => requests.flatMap(({ text }) => sumsIn(text)))
    .flatMap(({ sign }) => currenciesOf(sign).slice(0, 1))
    .at(0)

/** Returns the assets of the demo shop and of all organisations that have connected Meta. */
export const knownAssets = (store: Store) => [
  SHOP_ASSETS,
  ...store.all('metaLinks').map(({ assets }) => assets),
]
