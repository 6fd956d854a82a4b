import type { Kind } from '../lexicon.ts'
import type { Reader, Sign } from '../pieces.ts'
import { isPause, isStop, means, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'

const SIGNS: readonly (readonly [Kind, Sign])[] = [
  ['correct', 'correct'],
  ['instead', 'instead'],
  ['out', 'out'],
  ['refuse', 'refuse'],
  ['also', 'also'],
  ['shared', 'shared'],
  ['together', 'together'],
  ['each', 'each'],
  ['all', 'all'],
  ['only', 'only'],
  ['change', 'change'],
  ['make', 'make'],
  ['into', 'into'],
  ['and', 'and'],
  ['with', 'with'],
  ['in', 'in'],
  ['of', 'of'],
]

const EXCEPT =
  /^(?:not|except|apart from|other than|all but|everything but|all except|everything except)\b/

/** These only separate: "nice, but make it a picture" does not order another result. */
const BUT = /^(?:but|so|whereas)$/

export const readSign: Reader = (at, { senses, isNew }) => {
  const sense = senses[at]
  // "Don't make it brighter" and "forget it" refuse the whole wish, so nothing is left to follow.
  const next = senses[at + 1]
  const isOfAll = means(next, 'make', 'change')
    ? means(senses[at + 2], 'thing')
    : isWord(next, 'it', 'that') &&
      senses[at + 2]?.is !== 'product' &&
      !/^(?:all|every)/.test(sense?.plain ?? '')
  if (means(sense, 'refuse') && !means(sense, 'dislike') && isOfAll) {
    const end = endOf(at + 1, senses, (each) => isPause(each) || means(each, 'and'))
    return { to: end, says: [{ is: 'unknown' }] }
  }
  if (isWord(sense, 'it', 'this', 'that') && means(senses[at - 1], 'make', 'change'))
    return { to: at + 1, says: [{ is: 'sign', sign: 'this' }] }
  // "Only the third should be outdoors" leaves the others as they are.
  const clause = senses.slice(at, endOf(at, senses, isPause))
  const must = clause.findIndex((each) => means(each, 'must'))
  if (!isNew && means(sense, 'only') && must > 0 && !isWord(clause[must + 1], 'stay', 'remain'))
    return { to: at + 1, says: [{ is: 'talk' }] }
  // "The picture is enough"
  const last = senses[at - 1]
  const isLeft = last?.is === 'product' || means(last, 'media', 'nth')
  if (!isNew && isLeft && sense?.plain.endsWith(' enough'))
    return { to: at + 1, says: [{ is: 'sign', sign: 'only' }] }
  // "And romantic music with them"
  if (isWord(sense, 'them') && means(senses[at - 1], 'with'))
    return { to: at + 1, says: [{ is: 'talk' }] }
  // "Two is too many"
  if (sense?.plain === 'too' && !isPause(next) && !means(next, 'courtesy', 'and')) return undefined
  // "A video of the mug, no, the lamp"
  const isCorrection =
    isNew && at > 0 && isPause(senses[at - 1]) && sense?.plain === 'no' && isPause(next)
  if (isCorrection) return { to: at + 1, says: [{ is: 'sign', sign: 'correct' }] }
  // "The picture I don't need", but not "the third one I don't like"
  const named = senses[at - 2]
  const isBehind =
    means(senses[at - 1], 'who') && (means(named, 'media', 'nth') || isWord(named, 'one'))
  if (isBehind && means(sense, 'refuse') && /(?:need|want)$/.test(sense?.plain ?? ''))
    return { to: at + 1, says: [{ is: 'sign', sign: 'unwanted' }] }
  // "Swap them: a video of the mug, a picture of the lamp", but not "swap them for pictures"
  if (means(sense, 'change') && means(next, 'all') && isPause(senses[at + 2]))
    return { to: at + 2, says: [{ is: 'talk' }] }
  const sign = isStop(sense)
    ? 'stop'
    : isPause(sense) || BUT.test(sense?.plain ?? '')
      ? 'pause'
      : /^(?:instead|in place) of$/.test(sense?.plain ?? '') &&
          !isWord(senses[at + 1], 'it', 'that', 'this')
        ? 'instead of'
        : SIGNS.find(([kind]) => means(sense, kind))?.[1]
  if (!sign) return undefined
  const isExcept = !isNew && sign === 'refuse' && EXCEPT.test(sense?.plain ?? '')
  return {
    to: at + 1,
    says: [
      { is: 'sign', sign },
      ...(means(sense, 'dislike') ? [{ is: 'sign' as const, sign: 'dislike' as const }] : []),
      ...(isExcept ? [{ is: 'sign' as const, sign: 'except' as const }] : []),
    ],
  }
}
