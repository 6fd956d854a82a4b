import type { Media } from '@plivan/contract/records/variant.ts'
import type { Kind } from '../lexicon.ts'
import type { About, Read, Reader, PieceContent } from '../pieces.ts'
import { asksSideQuestion } from '../sayings.ts'
import { isStop, isUnknown, isWord, means, type Sense } from '../senses.ts'
import { endOf, endOfClause, isClauseStart } from './clauses.ts'
import { readLook } from './read-look.ts'
import { refersToOldMedia, onlyTells } from './told.ts'

/** Skips a clause that is only a statement: "We sell mugs", "my wife showed it to her team". */
export const readTold: Reader = (start, about) => {
  const { senses } = about
  if (!isClauseStart(start, senses)) return undefined
  let end = endOfClause(start, senses)
  const fault = readOldFault(start, end, about)
  if (fault) return fault
  const part = senses.slice(start, end)
  const isOld = isBeforeOrder(start, end, about) && refersToOldMedia(part)
  if (isTakenUp(end, senses) || !(isOld || onlyTells(part, about))) return undefined
  while (isListed(end, senses)) end = endOfClause(end + 1, senses)
  return readMentions(senses.slice(start, end), end, about)
}

/** Whether a first request names a video or picture after this clause, but none before it. */
const isBeforeOrder = (start: number, end: number, { senses, isNew }: About) =>
  isNew &&
  !senses.slice(0, start).some((sense) => means(sense, 'media')) &&
  senses.slice(end).some((sense) => means(sense, 'media') || isWord(sense, 'one'))

/** "My customers love calm music, so use that" */
function isTakenUp(pause: number, senses: readonly Sense[]) {
  const next = senses.slice(pause + 1, endOf(pause + 1, senses, isStop))
  const points = ['so', 'and', 'then', 'please', 'use', 'take', 'do', "let's", 'that', 'this']
  return next.length > 1 && next.every((sense) => isWord(sense, ...points))
}

/** "Customers love the mug, the lamp and the vase" continues after the comma. */
const isListed = (comma: number, senses: readonly Sense[]) =>
  senses[comma]?.plain === ',' &&
  senses[comma - 1]?.is === 'product' &&
  senses.slice(comma + 1, comma + 3).some(({ is }) => is === 'product')

/**
 * Keeps the products that a statement names: "a video of it" may follow "we love the mug". In a
 * text that orders nothing else, they are the order.
 */
export function readMentions(part: readonly Sense[], to: number, { isNew, isOrder }: About): Read {
  const named = isNew ? part.filter(({ slugs }) => slugs.length > 0) : []
  const [media] = part.flatMap((sense) => mediaNamed(sense) ?? [])
  return {
    to,
    says: [
      { is: 'talk', ...(media && { media }) },
      ...named.map(({ slugs }): PieceContent => ({ is: isOrder ? 'mention' : 'product', slugs })),
    ],
  }
}

const mediaNamed = ({ means: { media } }: Sense): Media | undefined =>
  media === 'video' || media === 'image' ? media : undefined

/** "My last video was too dark" asks for a brighter one. */
function readOldFault(start: number, end: number, about: About): Read | undefined {
  const part = about.senses.slice(start, end)
  const fault = part.findIndex(({ plain }) => plain === 'too')
  if (!about.isNew || fault < 0 || !part.some((sense) => means(sense, 'past'))) return undefined
  const says = readLook(start + fault, { ...about, isNew: false })?.says
  return says && { to: end, says: says.filter((said) => said.is === 'wish' && !said.stretch) }
}

const ASKS =
  /^(?:am|is|isn't|isn't it|aren't|how are you|are you|are|was|were|did|does|has|who|where|when|which|how|why|what)$/
const ASKS_OF_PAST = /^(?:was|were|did|does|has|who|where|when|what)$/

/** "Is it dark on purpose?" and "how are you?" are questions that change nothing. */
export const readQuestion: Reader = (start, { senses, isNew, text }) => {
  const first = senses[start]
  if (!isClauseStart(start, senses)) return undefined
  const end = endOf(start, senses, isStop)
  if (!isNew && asksSideQuestion(text.slice(first?.from, senses[end]?.to)))
    return { to: end, says: [{ is: 'talk' }] }
  if (!ASKS.test(first?.plain ?? '')) return undefined
  const question = senses.slice(start + 1, end)
  const has = (...kinds: Kind[]) => question.some((sense) => means(sense, ...kinds))
  const isOrder =
    (isNew && has('media')) ||
    (!ASKS_OF_PAST.test(first?.plain ?? '') && has('make', 'change', 'want', 'courtesy'))
  if (senses[end]?.plain !== '?' || isOrder) return undefined
  // "Is the lid green?" is about a result.
  const isOfResult =
    !isNew && question.some(isUnknown) && !has('who', 'life') && !first?.plain.endsWith('you')
  return { to: end, says: [{ is: isOfResult ? 'unknown' : 'talk' }] }
}
