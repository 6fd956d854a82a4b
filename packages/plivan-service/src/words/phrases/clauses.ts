import { isPause, means, type Sense, isWord } from '../senses.ts'

export function endOf(start: number, senses: readonly Sense[], isEnd: (sense: Sense) => boolean) {
  let end = start
  for (let sense = senses[end]; sense && !isEnd(sense); sense = senses[end]) end += 1
  return end
}

const isWho = (sense?: Sense) => means(sense, 'who') || isWord(sense, 'you', 'it')

/** Whether a clause begins at an index: after a pause, "hi" or "and", or with "and she …" */
export function isClauseStart(at: number, senses: readonly Sense[]) {
  if (means(senses[at - 1], 'and') && isWho(senses[at])) return true
  let last = at - 1
  const isLead = (sense?: Sense) => means(sense, 'courtesy', 'and') || isWord(sense, 'and then')
  while (!isPause(senses[last]) && isLead(senses[last])) last -= 1
  return isPause(senses[last])
}

/** "It rains, so please make a video", "we open soon and need a picture" */
export function beginsOrder(at: number, senses: readonly Sense[]) {
  const [first, second, third] = senses.slice(at, at + 3)
  // "So I can post it" is a reason, but "so I need" begins an order.
  if (/^so (?:i|we)$/.test(first?.plain ?? ''))
    return means(means(second, 'also') ? third : second, 'want')
  // "It’s for a banner, so it has to be wide"
  if (/^so (?:it|they)$/.test(first?.plain ?? '')) return means(second, 'must')
  if (!means(first, 'and')) return false
  const isNext = isWord(first, 'so', 'but', 'then')
  return (
    means(second, 'want') ||
    (isWho(second) && means(third, 'want')) ||
    (isNext && (means(second, 'make', 'courtesy', 'a') || second?.is === 'number'))
  )
}

/** Returns where a clause ends: at a pause, or before "and I …" or an order. */
export function endOfClause(start: number, senses: readonly Sense[]) {
  let end = start + 1
  while (
    !isPause(senses[end]) &&
    !beginsOrder(end, senses) &&
    !(means(senses[end], 'and') && isWho(senses[end + 1]))
  )
    end += 1
  return end
}
