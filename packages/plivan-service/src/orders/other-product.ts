import { plainWords } from '@plivan/contract/plain-words.ts'
import { isNameInQuotes } from '../words/name-in-quotes.ts'
import { means, sensesIn } from '../words/senses.ts'
import { namingWords, type Product } from './product-callings.ts'

/** More words than this are a statement and not part of a name. */
const WORDS_MAX = 2

/**
 * The products that a request seems to name but may not mean, such as "my winter course" in a shop
 * that only has one in autumn. `unread` are the words of the request that were not understood.
 */
export function misnamedProducts(
  text: string,
  products: readonly Product[],
  unread: readonly string[],
) {
  const senses = sensesIn(text, products)
  return senses.flatMap(({ slugs: [product, another], plain, from }, at) => {
    if (product === undefined || another) return []
    const { name = '' } = products.find(({ slug }) => slug === product) ?? {}
    const own = namingWords(plainWords(name))
    const behind = senses.findIndex(({ is }, place) => place > at && is === 'quote')
    const quote = behind <= at + 2 && isNameInQuotes(behind, senses) && senses[behind]?.value
    if (quote && !namingWords(plainWords(quote)).every((word) => own.includes(word)))
      return [{ product, name, asked: quote }]
    // "Our new Blue mug" has the full name, and "a funny mug video" describes the video.
    const isName = own.every((word) => namingWords(plain).includes(word))
    if (isName || means(senses[at + 1], 'media')) return []
    const before = ` ${plainWords(text.slice(0, from))}`
    const beside = unread.find(
      (left) => before.endsWith(` ${left}`) && left.split(' ').length <= WORDS_MAX,
    )
    return beside ? [{ product, name, asked: `${beside} ${plain}` }] : []
  })
}
