import { quotesIn } from '../../orders/quotes.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, type TicketFile } from '../ticket-file.ts'
import { offeredIn } from './offered-in.ts'
import { LOGO_QUESTION } from './photo-roles.ts'
import { ideasIn } from './questions.ts'

const OPENING_MAX = 60
/** "Show it on a bike" and "Could it be about reading?" are no openings. */
export const TELLS_HOW =
  /^(?:please|show|make|use|put|let|film|have|start|add (?:\d+|(?:the|our|my) (?:price|logo))|with|in|on|at|as|like|no|a|an|the|can|could|would|is it possible|maybe|perhaps|something|anything|about|all|both|i (?:don['’]t|do not) (?:like|want)|not (?:these|the (?:first|second|third|last))|it (?:should|must)|th(?:is|at) (?:one|idea)|i(?:['’]d)? (?:want|like|would|need|think))\b/i

/** "Thank you! Maybe something about Monday mornings", but not "Hello! We are open again" and "Maybe funny" */
const BEFORE_IDEA =
  /^(?:(?:ok(?:ay)?|hm+|hi again), |(?:great, )?(?:great|ok(?:ay)?|thanks|thank you)[.!]+ |(?:(?:hi|hello|hey)[.!]+|maybe|perhaps) (?=(?:maybe |perhaps )?(?:something|how|what) about )|(?:my (?:own )?|the )idea(?: is(?: to)?|:) |(?:how|what) about |(?:i(?:['’]d| would) like |i want )?(?:something|it should be|it to be) about )+/i
const AFTER_IDEA =
  /,? please[.!?]*$|[,.!] (?:thanks|thank you)[.!]*$|(?<=\b(?:how|what|something) about .*)\?$/i
const withoutManners = (idea: string) =>
  idea
    .trim()
    .replace(AFTER_IDEA, '')
    .replace(BEFORE_IDEA, '')
    .replace(/^./u, (first) => first.toUpperCase())

/** The idea that the operator wrote, when it can stand on a film. Words in quotation marks always can. */
export const openingIn = (file: TicketFile, shop: Shop) =>
  ownWords(file, shop, ['idea'])
    .map(withoutManners)
    .map((idea) => quotesIn(idea)[0] ?? (TELLS_HOW.test(idea) ? '' : idea))
    .find((idea) => idea && idea.length <= OPENING_MAX)

/** The operator's own words about the idea and the audience. Chosen options are not included. */
export function ownWords(
  file: TicketFile,
  shop: Shop,
  about = ['idea', 'audience', LOGO_QUESTION],
) {
  const { answers } = latestRequest(file)
  const offered = offeredIn(file)
  const ideas = [
    ...shop.creatives('video', null),
    ...shop.creatives('image', null),
    ...ideasIn(file, 'video', shop),
    ...ideasIn(file, 'image', shop),
  ]
  return about
    .map((subject) => answers[subject])
    .filter(
      (words): words is string =>
        typeof words === 'string' &&
        words !== '' &&
        !offered.includes(words) &&
        !ideas.some(({ title }) => title === words),
    )
}
