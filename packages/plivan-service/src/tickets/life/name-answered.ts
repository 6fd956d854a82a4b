import { readRequest } from '../../orders/read-request.ts'
import { pickIn } from '../../reading/loose-answers.ts'
import { intentOf } from '../../words/intent.ts'
import { leadTo } from '../../words/naming/lead-to.ts'
import { capital } from '../../words/naming/name-apart.ts'
import { nameEnd } from '../../words/naming/name-end.ts'
import { isCapital, isMark, isOne, type Written, writtenIn } from '../../words/naming/written.ts'

/** "Handmade ceramic vase with a blue glaze that my wife paints" */
const WORDS_MAX = 6

/**
 * The name in "It's called Luna, 12 euros". To the question for a name, any words may be one. What is asked for
 * beside it is read with the request.
 */
export function nameAnswered(answer: string) {
  const words = writtenIn(answer)
  const called = words.findLastIndex(
    (word, at) => word.is !== 'mark' && /^(?:called|named)$/.test(leadTo(words, at) ?? ''),
  )
  let from = Math.max(0, called)
  while (from < words.length && isOpening(words, from)) from += 1
  const isLeft = called < 0 && (pickIn(answer, []) !== undefined || intentOf(answer) === 'stop')
  if (isLeft || (isOne(words[from], 'ends', 'joins', 'we') && !isTitle(words, from)))
    return { name: null, more: '' }
  const to = answerEnd(words, from)
  const said = words.slice(from, to)
  const name =
    said[0]?.is === 'quote' ? said[0].value : answer.slice(said[0]?.from, said.at(-1)?.to)
  const rest = answer.slice(to > from ? words[to - 1]?.to : words[from]?.from)
  const more = rest.replace(/^[\s,.;:!–-]+(?:and )?/, '')
  const behind = words.slice(to)
  // "Luna I think", "Little Acorn maybe?"
  const isTalk = behind.every((word) => word.is === 'mark' || isOne(word, 'ends', 'we', 'light'))
  const isOrder = !isTalk && (behind.some(({ is }) => is === 'money') || isWhollyRead(more))
  const isNumber = said.every(({ is }) => is === 'number')
  return { name: name && !isNumber ? capital(name) : null, more: isOrder ? more : '' }
}

/** "It should be square", but neither "for the table" nor "that my wife paints herself" */
function isWhollyRead(words: string) {
  const { isSaid, wishes, offer, unread } = readRequest(words, { products: [] })
  return unread.length === 0 && (isSaid || Object.keys({ ...wishes, ...offer }).length > 0)
}

/** "Good Night" and "Never Mind the Rain" mean nothing else than a name. */
const isTitle = (words: readonly Written[], at: number) =>
  isCapital(words[at]) && (isCapital(words[at + 1]) || words[at + 1]?.plain === '.')

/** "Hi, it's the", "just a", "that would be my" */
const isOpening = (words: readonly Written[], at: number) =>
  words[at]?.is === 'mark' ||
  isOne(words[at], 'itIs', 'own') ||
  /^(?:an?|some)$/.test(words[at]?.plain ?? '') ||
  words[at]?.raw === 'the' ||
  (isOne(words[at], 'it', 'is', 'light') && !isTitle(words, at)) ||
  (isOne(words[at], 'ends') && words[at + 1]?.plain === ',')

/** "No. 5", "Mr. Wick" and "Ember & Co. candles" go on behind their points. */
const SHORTENED = /^(?:no|mrs?|ms|dr|st|co)$/

function answerEnd(words: readonly Written[], from: number) {
  const isStop = (at: number) =>
    isMark(words[at]) && !(words[at]?.plain === '.' && SHORTENED.test(words[at - 1]?.plain ?? ''))
  let to = words[from]?.is === 'quote' ? from + 1 : from
  while (to < words.length && !isStop(to)) to += 1
  if (words.slice(from, to).filter(({ is }) => is === 'word').length > WORDS_MAX)
    return nameEnd(words, from)
  // "Luna please", "fig jam costs"
  while (
    to > from &&
    !isCapital(words[to - 1]) &&
    isOne(words[to - 1], 'ends', 'joins', 'is', 'light', 'we')
  )
    to -= 1
  return to
}
