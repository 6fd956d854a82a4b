import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import { openSentence } from '@plivan/contract/reading/sentence.ts'
import { takeNames } from '@plivan/contract/reading/take-names.ts'
import type { AskAnswer } from '@plivan/contract/records/assistant.ts'
import { readRequest } from '../orders/read-request.ts'
import type { StoredProduct } from './stored-product.ts'

const MAKES =
  /^\/make-(?:video|image)\b|^\W*(?:an?|one|two|three|\d+|(?:videos?|reels?|clips?|pictures?|pics?|photos?|images?) (?:of|for|about))\b|\b(?:make|create|film|design|produce|need|want|like|get|do)\b/i
const AN_AD = /\b(?:an?|new|another|some) (?:new )?(?:ads?|creatives?|posts?)\b/i
const OTHERS = /\b(?:discount|code|campaign|budget|flow|plan|upload|publish|profit)\b/i
const COMMAND = /^\/make-(video|image)\s*/i

/** Answers requests for videos and pictures with the text for a new chat. */
export function answerAboutMaking(
  message: string,
  products: readonly Pick<StoredProduct, 'name' | 'slug'>[],
): AskAnswer | undefined {
  const [command, kind = ''] = COMMAND.exec(message) ?? []
  // Product names are taken out first, because one may be "Discount code mug".
  const sentence = openSentence(message)
  const [named] = takeNames(sentence, products)
  const said = sentence.left(new Set()).join(' ')
  if (!MAKES.test(message) || OTHERS.test(said) || isQuestion(message)) return undefined
  const wish = message.replace(COMMAND, '')
  const { jobs, namesMedia, wishes, offer, unread } = readRequest(wish, { products })
  if (!command && !namesMedia && !AN_AD.test(wish)) return undefined
  const [job, another] = jobs
  const isPicture = command ? kind.toLowerCase() === 'image' : job?.media === 'image'
  const start = isPicture ? 'Make pictures' : 'Make a video'
  const product = products.find(({ slug }) => slug === job?.product) ?? named
  if (!product) {
    return command && wish
      ? { text: '', card: { kind: 'open_generate', words: `${start}: ${wish}` } }
      : { text: '', card: { kind: 'creative', format: isPicture ? 'image' : 'video' } }
  }
  const text = `${product.name} is a good choice. Have a look at the words, then send them.`
  const isPlain =
    job?.count === 1 &&
    !another &&
    unread.length + Object.keys({ ...wishes, ...offer }).length === 0
  return isPlain && !isPicture
    ? { text, card: { kind: 'product', name: product.name } }
    : { text, card: { kind: 'open_generate', words: namesMedia ? wish : `${start}: ${wish}` } }
}
