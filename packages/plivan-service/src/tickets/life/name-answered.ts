import { readRequest } from '../../orders/read-request.ts'
import { pickIn } from '../../reading/loose-answers.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { capital } from '../../words/naming/split-off-name.ts'
import { isInGroup, writtenIn } from '../../words/naming/written.ts'

/**
 * The words up to the first punctuation mark. A full stop after a short word does not count, as in
 * "Mr. Wick’s candle holders".
 */
const FIRST_PART = /^.*?(?=[,;:!?\n]|(?<=\p{L}{4})\.|$)/u
/** Matches capitalised words that can only be a name, such as "Good Night" and "No. 5". */
const TITLE = /^\p{Lu}\S* (?:& )?(?!I\b)[\p{Lu}\p{N}]/u

/**
 * Reads the product's name from an answer such as "It's called Luna, 12 euros", and what else the
 * answer asks for.
 */
export function nameAnswered(answer: string) {
  const { called, first } = namesIn(answer)
  const [part = ''] = FIRST_PART.exec(answer) ?? []
  const told = called ?? (isName(part) ? { name: part, words: part } : first)
  const end = told ? answer.indexOf(told.words) + told.words.length : 0
  const more = answer.slice(end).replace(/^[\s,.;:!–-]+(?:and )?/, '')
  const { isSaid, wishes, offer, unread } = readRequest(more, { products: [] })
  const isOrder = (told && isSaid) || Object.keys({ ...wishes, ...offer }).length > 0
  return {
    name: told ? capital(told.name) : null,
    more: isOrder && unread.length === 0 ? more : '',
  }
}

/**
 * Whether the answer to a question for a name is a name. Almost any words can be one, such as "Tea
 * time", but not "It has none" or "you choose".
 */
function isName(words: string) {
  const [opening] = writtenIn(words)
  const isTold = isInGroup(opening, 'ends', 'joins', 'we', 'it', 'itIs', 'is', 'light', 'own')
  const isLeft = pickIn(words, []) !== undefined
  return (
    TITLE.test(words) || (opening?.is === 'word' && !isTold && !isLeft && !namesIn(words).first)
  )
}
