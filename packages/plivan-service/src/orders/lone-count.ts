import { THE_ONE } from './job-groups.ts'
import { type Mark, MEDIA } from './job-marks.ts'

const LONE =
  /^(?: [\w:.-]+){0,2} (?:ones|versions)\b|^(?: (?:of (?:them|those|these|this|it)|like (?:it|this|that|these|those)|please|pls|instead(?: of \d+)?|is|are|be|enough|better|nice|great|good|fine|would|will|do|more|less|now|too))*\s*(?:$|[,.!?;]|(?:and|but|with)\b)/

/** "There are four" and "we sell 2" tell of the shop. */
const TOLD =
  /\b(?:there|these|those|they|we|i) (?:are|were|have|had|got|sell|sold) (?:only |just )?$/
/** "Show two candles" does not mean two of them. */
const OF_ONE = /^ (?:more )?(?:of|for|with|about) (?:the |my |our )?$/
/** "Two mug videos" */
const FOLLOWED = new RegExp(`^ ${MEDIA.source}`, 'u')
/** Whoever says "make it 20" means seconds, or something else that nobody here can know. */
const LONE_MAX = 12

/** "Make it three" and "two of the mug" count, "the first 5 seconds" and "in 10 days" do not. */
export const isLoneCount = (
  { is, from, to, count = 0 }: Mark,
  next: Mark | undefined,
  said: string,
) =>
  is === 'count' &&
  count <= LONE_MAX &&
  !THE_ONE.test(said.slice(0, from)) &&
  !/\b(?:not|instead of|rather than|between|than|under|over|until|after|for|in|at|version) $/.test(
    said.slice(0, from),
  ) &&
  !TOLD.test(said.slice(0, from)) &&
  (LONE.test(said.slice(to)) ||
    (next?.is === 'product' &&
      (OF_ONE.test(said.slice(to, next.from)) || FOLLOWED.test(said.slice(next.to)))))
