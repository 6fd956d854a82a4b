import type { Product } from '@plivan/contract/records/product.ts'
import { formatMoney } from '../../lib/currency.ts'

/** Such as "$28", or empty without a price. */
export const priceWords = ({ price, currency }: Pick<Product, 'price' | 'currency'>) =>
  typeof price === 'number' && currency ? formatMoney(price, currency) : ''
