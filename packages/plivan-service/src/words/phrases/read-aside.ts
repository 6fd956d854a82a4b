import type { Reader } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'

const VIEWS =
  /^(?:thinks?|thought|finds?|found|says?|said|tells?|told|likes?|liked|loves?|loved|hates?|hated|believes?|complains?|complained|laughed|prefers?|asks?|asked|buys?|bought|has|does|runs?)\b/
const ASKS = /^(?:should|must|needs?|wants?|has to|have to)\b/
const PAST = /^(?:was|were|did|had|got|made|ran|gave|sold|took|used|\p{L}{2,}ed)$/u
const EARLIER = /\b(?:last|earlier|previous|old|ago|before|yesterday|back then)\b/
const SELLS = /^(?:sells?|selling|sold|bestsellers?|best selling|popular)$/
const hasLook = (sentence: readonly Sense[]) =>
  sentence.some((sense) =>
    means(sense, 'media', 'shape', 'tone', 'pace', 'seconds', 'sound', 'price'),
  )
const GOALS =
  /^(?:reach|attract|win|grow|sell|find|impress|customers|clients|followers|sales|orders|visitors|guests|buyers|bookings|my customers|our customers|my followers|our followers|my clients|our clients)$/

/** How somebody tells of something, and orders nothing. */
const TELLS: readonly ((sentence: readonly Sense[]) => boolean)[] = [
  // "My husband finds it boring", "the colours are too bright, my son thinks"
  (sentence) => {
    const view = sentence.findIndex(({ plain }) => VIEWS.test(plain))
    const who = sentence.slice(Math.max(0, view - 3), view)
    return (
      view > 0 &&
      // "My boss asks for a video of the mug"
      !(sentence[view]?.plain.startsWith('ask') && hasLook(sentence)) &&
      who.some((sense) => means(sense, 'who') || isWord(sense, 'my', 'our')) &&
      !sentence.slice(0, view).some(({ plain }) => /^(?:i|we)\b/.test(plain)) &&
      // "My daughter says it should be square" asks for that.
      !sentence.some(({ plain }, at) => ASKS.test(plain) && !isWord(sentence[at - 1], 'i', 'we'))
    )
  },
  // "We already have a video of the mug"
  (sentence) =>
    sentence.some(({ plain }) => plain === 'already') &&
    sentence.some(({ plain }) =>
      /^(?:have|has|got|are|is|there's|we have|i have|we've|i've|we've got|i've got)$/.test(plain),
    ),
  // "Last year we had 20% off", but not "the last one was too dark"
  (sentence) =>
    sentence.some(({ plain }) => EARLIER.test(plain)) &&
    sentence.some(({ plain }) => PAST.test(plain)) &&
    !sentence.some(({ plain }) => plain === 'too') &&
    // "The old price was $24" is told of what is ordered.
    (sentence.some((sense) => means(sense, 'media')) || !sentence.some(({ is }) => is === 'money')),
  // "Lamps sell best in winter"
  ([first, ...rest]) =>
    [first, rest[0]].some((sense) => sense?.is === 'product') &&
    rest.slice(0, 4).some(({ plain }) => SELLS.test(plain)),
  // "The vase is not urgent", "the lamp doesn't need one"
  (sentence) =>
    sentence.some(({ is }) => is === 'product') &&
    /\b(?:(?:doesn't|does not|don't) need|needs no|not urgent|no hurry|no rush)\b/.test(
      sentence.map(({ plain }) => plain).join(' '),
    ) &&
    !sentence.some((sense) => means(sense, 'sound', 'text', 'price')),
  // "The competition has lots of videos"
  ([first, second, ...rest]) =>
    means(first, 'the') &&
    isUnknown(second) &&
    rest.slice(0, 4).some(({ plain }) => /^(?:has|have|do|does|makes?|posts?)$/.test(plain)) &&
    rest.some((sense) => means(sense, 'media')),
  // "I want to reach young people", "we want more customers in Berlin"
  ([first, ...rest]) =>
    /^(?:i|we)\b/.test(first?.plain ?? '') &&
    rest.slice(0, 5).some(({ plain }) => GOALS.test(plain)) &&
    !hasLook(rest),
  // "I don't know how long it should be", "no idea which one is best"
  (sentence) =>
    !sentence.some(isPause) &&
    sentence
      .slice(0, 3)
      .some(({ plain }) =>
        /^(?:don't know|no idea|not sure|i'm not sure|have no idea)$/.test(plain),
      ),
]

const isAsked = (sentence: readonly Sense[]) =>
  sentence.some(
    (sense, at) =>
      means(sense, 'make', 'change', 'courtesy') &&
      /^(?:make|create|change|please|pls|film|design|can you|could you|give me|get me)\b/.test(
        sense.plain,
      ) &&
      at < sentence.length - 1,
  )
/** "Our shop has a summer sale, 20% off" tells of an offer that holds now. */
const isOffer = (sentence: readonly Sense[]) =>
  sentence.some((sense) => /^(?:money|percent)$/.test(sense.is) || means(sense, 'sale', 'deal')) &&
  !sentence.some(({ plain }) => EARLIER.test(plain))

const tells = (sentence: readonly Sense[]) =>
  !isAsked(sentence) &&
  !isOffer(sentence) &&
  !sentence.some(({ is }) => is === 'quote') &&
  TELLS.some((isTold) => isTold(sentence))

const isContent = (sense: Sense) =>
  /^(?:money|percent|quote|product)$/.test(sense.is) ||
  means(sense, 'shape', 'tone', 'pace', 'size', 'near', 'seconds', 'sound', 'text', 'price')

/** Whether a sentence asks for something of its own: "change the price to $24", but not "can you change that?" */
const orders = (sentence: readonly Sense[], isNew: boolean) =>
  !tells(sentence) &&
  (isNew
    ? sentence.some((sense) => means(sense, 'media'))
    : sentence.some(isContent) &&
      sentence.some((sense) => means(sense, 'make', 'change', 'refuse')))

function partsOf(senses: readonly Sense[], isEnd: (sense: Sense) => boolean) {
  const all: Sense[][] = [[]]
  for (const sense of senses)
    if (isEnd(sense)) all.push([])
    else all.at(-1)?.push(sense)
  return all
}

/** "Customers love the mug, the lamp and the vase" goes on behind the comma. */
const isListed = (comma: number, senses: readonly Sense[]) =>
  senses[comma - 1]?.is === 'product' &&
  senses.slice(comma + 1, comma + 3).some(({ is }) => is === 'product')

/** What is told beside an order, in a sentence of its own or before a comma, asks for nothing. */
export const readAside: Reader = (start, { senses, isNew }) => {
  const end = [isStop, isPause]
    .filter((isEnd) => isEnd(senses[start - 1]))
    .map((isEnd) => ({ isEnd, to: endOf(start, senses, isEnd) }))
    .find(({ isEnd, to }) => {
      const others = [senses.slice(0, start), senses.slice(to)].flatMap((all) =>
        partsOf(all, isEnd),
      )
      return (
        !isListed(to, senses) &&
        tells(senses.slice(start, to)) &&
        others.some((other) => orders(other, isNew))
      )
    })?.to
  if (end === undefined) return undefined
  const named = isNew ? senses.slice(start, end).filter(({ slugs }) => slugs.length > 0) : []
  return {
    to: end,
    says:
      named.length > 0 ? named.map(({ slugs }) => ({ is: 'mention', slugs })) : [{ is: 'talk' }],
  }
}
