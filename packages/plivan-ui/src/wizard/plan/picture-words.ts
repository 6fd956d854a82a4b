import { priceWords } from '../../brands/entry/price-words.ts'
import type { CreativeDraft } from './draft.ts'

/** The text to write on the picture. */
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

/** Whether the text for the picture is still missing. */
export const textMissing = (draft: CreativeDraft) =>
  draft.kind === 'image' && draft.text.id !== 'none' && !textWords(draft)
