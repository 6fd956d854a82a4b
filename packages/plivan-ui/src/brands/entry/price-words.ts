import type { Product } from '@plivan/contract/records/product.ts'
import { formatMoney } from '../../lib/currency.ts'

/** Formats a price, such as "$28". Empty without a price. */
export const priceWords = ({ price, currency }: Pick<Product, 'price' | 'currency'>) =>
  typeof price === 'number' && currency ? formatMoney(price, currency) : ''
