import type { AskAnswer } from '@plivan/contract/records/assistant.ts'
import type { StoredProduct } from './stored-product.ts'

const MAKES = /^\/make-(?:video|image)\b|\b(?:make|create|film|design)\b/i
const OTHERS = /\b(?:discount|code|campaign|budget|flow|plan)\b/i
const PICTURES = /^\/make-image\b|\b(?:pictures?|photos?|images?)\b/i

/** Answers wishes for videos and pictures with the words for a new chat. */
export function answerAboutMaking(
  message: string,
  products: readonly Pick<StoredProduct, 'name'>[],
): AskAnswer | undefined {
  if (!MAKES.test(message) || OTHERS.test(message)) return undefined
  const words = message.toLowerCase()
  const product = products
    .filter(({ name }) => words.includes(name.toLowerCase()))
    .toSorted((a, b) => b.name.length - a.name.length)[0]
  const pictures = PICTURES.test(message)
  if (!product) {
    return { text: '', card: { kind: 'creative', format: pictures ? 'image' : 'video' } }
  }
  const text = `${product.name} is a good choice. Have a look at the words, then send them.`
  return pictures
    ? { text, card: { kind: 'open_generate', words: `Make pictures of ${product.name}` } }
    : { text, card: { kind: 'product', name: product.name } }
}
