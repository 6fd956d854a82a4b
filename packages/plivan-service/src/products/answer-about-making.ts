import type { AskAnswer } from '@plivan/contract/records/assistant.ts'
import type { StoredProduct } from './stored-product.ts'

const MAKES =
  /^\/make-(?:video|image)\b|\b(?:make|create|film|design)\b|\b(?:need|want|would like)\b.*\b(?:videos?|reels?|clips?|pictures?|photos?|images?)\b/i
const QUESTION = /^\W*(?:how|what|which|why|who|when|where)\b/i
const OTHERS = /\b(?:discount|code|campaign|budget|flow|plan)\b/i
/** Words that say no more than that an ad of a product is wanted. */
const PLAIN = new Set(
  'please make create film design me us a an the some new video videos reel reels clip clips ad ads picture pictures photo photos image images of for my our'.split(
    ' ',
  ),
)
const PICTURES = /^\/make-image\b|\b(?:pictures?|photos?|images?)\b/i

/** Answers wishes for videos and pictures with the words for a new chat. */
export function answerAboutMaking(
  message: string,
  products: readonly Pick<StoredProduct, 'name'>[],
): AskAnswer | undefined {
  if (/^\W*make it\b.*\d/i.test(message)) return undefined
  if (!MAKES.test(message) || OTHERS.test(message) || QUESTION.test(message)) return undefined
  const words = message.toLowerCase()
  const product = products
    .filter(({ name }) => words.includes(name.toLowerCase()))
    .toSorted((a, b) => b.name.length - a.name.length)[0]
  const pictures = PICTURES.test(message)
  const wish = message.replace(/^\/make-\w+\s*/i, '')
  if (!product && wish && wish !== message) {
    const start = pictures ? 'Make pictures' : 'Make a video'
    return { text: '', card: { kind: 'open_generate', words: `${start}: ${wish}` } }
  }
  if (!product) {
    return { text: '', card: { kind: 'creative', format: pictures ? 'image' : 'video' } }
  }
  const text = `${product.name} is a good choice. Have a look at the words, then send them.`
  const rest = wish
    .toLowerCase()
    .replace(product.name.toLowerCase(), '')
    .match(/[\p{L}\p{N}]+/gu)
  const isPlain = (rest ?? []).every((word) => PLAIN.has(word))
  if (!isPlain) return { text, card: { kind: 'open_generate', words: wish } }
  return pictures
    ? { text, card: { kind: 'open_generate', words: `Make pictures of ${product.name}` } }
    : { text, card: { kind: 'product', name: product.name } }
}
