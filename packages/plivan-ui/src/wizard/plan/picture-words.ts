import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { formatMoney } from '../../lib/currency.ts'
import type { CreativeDraft } from './draft.ts'

/** "$28", or nothing for a product without a price. */
export const priceWords = ({ price, currency }: Pick<CreativeProduct, 'price' | 'currency'>) =>
  typeof price === 'number' && currency ? formatMoney(price, currency) : ''

/** The words that will stand on the picture. */
export function textWords({ text, product }: Pick<CreativeDraft, 'text' | 'product'>) {
  switch (text.id) {
    case 'none':
      return ''
    case 'name':
      return product.name.trim()
    case 'price':
      return priceWords(product)
    case 'sale':
    case 'custom':
      return text.words.trim()
  }
}

/** Words were chosen, but there are none. */
export const textMissing = (draft: CreativeDraft) =>
  draft.kind === 'image' && draft.text.id !== 'none' && !textWords(draft)
