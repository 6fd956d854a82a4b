import type { About, Read, Reader } from '../pieces.ts'
import { isPause, isWord, means, type Sense } from '../senses.ts'
import { readSome } from '../thing/read-some.ts'
import { readThing } from '../thing/read-thing.ts'
import { endOf } from './clauses.ts'

const KEEPS = ['leave', 'save', 'keep', 'move']
const DOES = ['maybe', 'do', 'doing', 'make', "let's", "i'd rather", "we'd rather"]
const WAITS = ['wait', 'can wait']
const COMES = ['maybe', 'can', 'could', 'come', 'follow', ...WAITS]

const isLater = (sense: Sense) => means(sense, 'later')

/** "The candle now and the lamp another time" does not order the lamp yet. */
export const readPutOff: Reader = (start, about) => {
  const { senses, isNew } = about
  const isStart = isPause(senses[start - 1]) || means(senses[start - 1], 'and')
  // "The lamp next week, a video please" orders a video of the lamp.
  const isFirst = isNew && !senses.slice(0, start).some(({ is }) => is === 'product')
  const at = endOf(
    start,
    senses,
    (sense) => !means(sense, 'who', 'courtesy') && !isWord(sense, ...DOES, ...KEEPS),
  )
  const named = isStart && !isFirst ? namedAt(at, about) : undefined
  if (!named) return undefined
  const to = endOf(named.to, senses, (sense) => isPause(sense) || means(sense, 'and'))
  // "Leave the lamp for next week" and "the lamp for later" put it off, but "the lamp for next
  // week"
  // says when it is needed.
  const isKept = senses.slice(start, to).some((sense) => isWord(sense, ...KEEPS, ...WAITS, 'later'))
  const leads = isKept ? [...COMES, 'for', 'to', 'until', 'till'] : COMES
  const when = senses
    .slice(named.to, to)
    .filter((sense) => isLater(sense) || !(means(sense, 'courtesy') || isWord(sense, ...leads)))
  return when.length > 0 && when.every(isLater)
    ? { to, says: [{ is: 'sign', sign: 'refuse' }, ...named.says] }
    : undefined
}

/** "The lamp video", "the second one", "lamp" */
function namedAt(at: number, about: About): Read | undefined {
  const { senses } = about
  const place = means(senses[at], 'the') ? at + 1 : at
  const product = senses[place]
  const thing = readSome(at, about) ?? readThing(at, about)
  if (thing || product?.is !== 'product') return thing
  return { to: place + 1, says: [{ is: 'product', slugs: product.slugs }] }
}
