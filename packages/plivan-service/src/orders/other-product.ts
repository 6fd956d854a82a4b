import { plainWords } from '@plivan/contract/plain-words.ts'
import { isNameInQuotes } from '../words/name-in-quotes.ts'
import { means, sensesIn } from '../words/senses.ts'
import { namingWords, type Product } from './product-callings.ts'

/** More words than these tell something, and name nothing. */
const WORDS_MAX = 2

/**
 * The products that a request calls by the name of another thing, as "my winter course" does in a shop with
 * one in autumn. `unread` are its words that nobody has understood.
 */
export function calledOtherwise(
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
    // "Our new Blue mug" is called by its name, and "a funny mug video" tells of the video.
    const isName = own.every((word) => namingWords(plain).includes(word))
    if (isName || means(senses[at + 1], 'media')) return []
    const before = ` ${plainWords(text.slice(0, from))}`
    const beside = unread.find(
      (left) => before.endsWith(` ${left}`) && left.split(' ').length <= WORDS_MAX,
    )
    return beside ? [{ product, name, asked: `${beside} ${plain}` }] : []
  })
}
