import { MONEY_SIGN } from '@plivan/contract/money.ts'
import type { Sentence } from '@plivan/contract/reading/sentence.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { MONTH } from '../reading/take-days.ts'
import { MEDIA } from './job-marks.ts'
import { DATE } from './lookalikes.ts'
import { BEFORE_DEAL, PIECE, PRICE } from './price-marks.ts'
import { NO } from './without.ts'

const WEEKDAY = '(?:mon|tues|wednes|thurs|fri|satur|sun)day'
/** As it stands in a request, where days with a month have digits of their own. */
export const DAY = String.raw`(?:tomorrow|today|tonight|(?:the )?${DATE}|the \d{1,2}(?:st|nd|rd|th)|\d{1,2}/\d{1,2}|(?<=\b(?:on|by|before) )\d{1,2}\.(?:1[0-2]|0?[1-9])|(?:the )?end of (?:(?:the|this) (?:week|month|year)|${MONTH})|${WEEKDAY}|(?<= )(?:week|weekend|month))s?(?!\w)`
const DAYS = `(?:(?:only|just|on|this|from) )*${DAY}(?: (?:and|to|until|till) ${DAY})?`

const THINGS = String.raw`(?!${MEDIA.source})\p{L}+s`
const FREE_SHIPPING = String.raw`\bfree (?:shipping|delivery|postage)\b`
const SAVES = String.raw`(?:% off|\bhalf price|(?<!\bno )\bsale|\bget \d free|(?<!\d[.,])\b\d for \d+|${FREE_SHIPPING})\b`
/** "Only today" is an offer beside a price, but not in "we are open only today". */
const PRICED = String.raw`(?:(?<=(?:\p{Sc}\d|% off\b)(?:[^.;!?]|\.\d)*)|(?=[^.;!?]*(?:\p{Sc}\d|% off\b)))`

/** What an ad says of an offer beside its price. */
export interface Terms {
  /** Such as "30% off". */
  saved?: string | undefined
  /** Such as "Order by Friday". */
  until?: string | undefined
  /** Such as "3 for £10". */
  deal?: string | undefined
  /** Such as "Only 5 left". */
  left?: string | undefined
}

const TERMS = {
  until: [
    // "20% off this weekend", "20% off everything today", "20% off the mug until May 5", "a sale on mugs this week"
    String.raw`(?<=${SAVES}(?: everything| all(?: \p{L}+){1,2}| on [^.,;!?]{1,40})?,? )${DAYS}`,
    String.raw`\b(?:until|till) (?<=(?:${SAVES}[^.;!?]*|\p{Sc}\d[\d.,]* )\b\w+ )${DAYS}`,
    // "$18, only today", "Order by Friday", "Ends on Sunday", "on offer this weekend only"
    String.raw`(?:\b(?=only )${PRICED}|\border (?:by|before) |\b(?:(?:sale|offer) )?ends )${DAYS}`,
    String.raw`\b(?:on offer )?(?:on|this) ${DAY} only\b${PRICED}`,
    String.raw`(?<=\p{Sc}\d[\d.,]* )(?:only )?in ${MONTH}(?!\w)`,
    // "Sorry, until Monday"
    String.raw`(?<=^(?:\W|\b${anyOf("sorry, no, actually, and, but, it's, its")}\b)*)(?:(?:until|till|only(?: for| on)?) ${DAYS}|${DAYS} only)(?=(?: please| pls)?\W*$)`,
  ],
  deal: [
    // "2 for 1", "3 soaps for the price of 2", "buy 2 get 1 free"
    String.raw`(?<!\p{Sc}|\d[.,])\b[2-9] (?:${THINGS} )?for (?:the price of )?\d+(?=\s*(?:$|[.,;!?¦]|(?:on|in|this|today|until|till)\b))`,
    String.raw`\bbuy \d+\b[^.,;!?]*,? get [^.,;!?]*?\bfree\b`,
    // "4 for £12", "3 soaps for £15 instead of £18"
    String.raw`(?<=${BEFORE_DEAL})(?:[2-9]|\d\d) (?:¦+ |${THINGS} )?for (?:only |just )?${PRICE}(?: instead of ${PRICE})?`,
    String.raw`\b(?:everything|(?<=\bor )(?:all|both)) (?:is )?(?:under|from|for|at) (?:only |just )?${PRICE}`,
    String.raw`\bhalf price\b`,
    // "Free shipping over $50"
    `${FREE_SHIPPING}(?: on (?:all )?orders)?(?: (?:over|above|from) ${PRICE})?`,
    // "Set of 4 is $120", "£12 for a pack of 3"
    String.raw`\b${PIECE} of \d+(?=(?: (?:is|are|costs?|for))? (?:only |just )?${MONEY_SIGN}\d)`,
    String.raw`(?<=\p{Sc}\d[\d.,]* (?:for |per )?(?:an? )?)${PIECE} of \d+`,
  ],
  left: [
    String.raw`\b(?:only|just) \d+ (?:(?!${anyOf('seconds, minutes, credits')}|${MEDIA.source})\p{L}+ )?left\b|\bwhile ${anyOf('stocks?, supplies, they')} lasts?\b`,
  ],
} satisfies Record<Exclude<keyof Terms, 'saved'>, string[]>
const KINDS = Object.entries(TERMS).map(
  ([kind, patterns]) => [kind, new RegExp(`(${NO} )?(?:${patterns.join('|')})`, 'u')] as const,
)

/** Takes them, each as somebody has written it. What shall not be there is undefined. */
export const takeTerms = (request: Sentence, asWritten: (words: string) => string): Terms =>
  Object.fromEntries(
    KINDS.flatMap(([kind, pattern]) => {
      const found = request.takeAll(pattern)
      const wanted = found
        .filter(({ groups: [refused] }) => !refused)
        .map(({ from, to }) => asWritten(request.said.slice(from, to)))
        .map((words) => words.replace(/^\p{Lu}(?!\p{Lu})/u, (first) => first.toLowerCase()))
        .map((words) => words.replace(DAY_NAME, capital))
      return found.length > 0 ? [[kind, wanted.join(', ') || undefined]] : []
    }),
  )

const DAY_NAME = new RegExp(String.raw`\b(?:${WEEKDAY}|${MONTH}\b)`, 'g')
const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1)

/** "30% off until Sunday", "3 for £10, order by Friday" */
export const termsInWords = ({ saved, deal, left, until }: Terms) =>
  [saved, deal, until, left]
    .filter(Boolean)
    .join(', ')
    .replace(/, (?=(?:until|till|this|in) )/i, ' ')
