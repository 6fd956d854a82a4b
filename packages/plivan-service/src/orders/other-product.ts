import { plainWords } from '@plivan/contract/plain-words.ts'
import { MEDIA } from './job-marks.ts'
import { namingWords, type Product } from './product-callings.ts'
import { takeProducts } from './product-names.ts'
import { openRequest } from './quotes.ts'
import { BEHIND_THING, isForPicture } from './read-lines.ts'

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
  const request = openRequest(text, { named: products })
  const { said, quotes } = request
  return takeProducts(request, products).flatMap(({ from, to, words, product }) => {
    const { name = '' } = products.find(({ slug }) => slug === product) ?? {}
    const [before, after] = [said.slice(0, from), said.slice(to)]
    // "My course “Strong backs”"
    const [called = '', at] = /^ (?:(?:called|named) )?“(\d+)”/.exec(after) ?? []
    const isWritten = isForPicture(said.slice(0, to) + called) || BEHIND_THING.test(request.rest())
    const quote = isWritten ? undefined : quotes[Number(at)]
    const own = namingWords(plainWords(name))
    if (quote && !namingWords(plainWords(quote)).every((word) => own.includes(word))) {
      return [{ product, name, asked: quote }]
    }
    // "Our new Blue mug" is called by its name, and "a funny mug video" tells of the video.
    const isName = own.every((word) => namingWords(words).includes(word))
    const beside =
      isName || after.search(MEDIA) === 1
        ? undefined
        : unread.find((left) => before.endsWith(` ${left} `) && left.split(' ').length <= WORDS_MAX)
    return beside ? [{ product, name, asked: `${beside} ${words}` }] : []
  })
}
