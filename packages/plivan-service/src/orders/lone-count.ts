import { THE_ONE } from './job-groups.ts'
import type { Mark } from './job-marks.ts'
import { SPOKEN } from './product-callings.ts'

const LONE =
  /^(?: [\w:.-]+){0,2} (?:ones|versions|options|choices)\b|^(?:'s)?(?: (?:of (?:them|those|these|this|it|each)|like (?:it|this|that|these|those)|please|pls|instead(?: of \d+)?|is|are|be|enough|better|nicer?|great|good|fine|grand|lovely|perfect|plenty|ok|okay|would|will|do|in total|more(?: for (?:the|my|our|instagram|facebook|tiktok) ?\w*)?|less|now|then|after all|tbh|thanks|too))*\s*(?:$|[,.!?;]|(?:and|but|with)\b)/

/** "There are four", "we sell 2" and "we turn 3" tell of the shop, but not "Can I have two?" */
const TOLD =
  /(?<!\b(?:can|could|may) )\b(?:there|these|those|they|we|i) (?:are|were|have|had|got|sell|sold|turn) (?:only |just )?$/
/** "$65 for all three" and "£12 for a pack of three" tell what they cost, but "a video for all three" are three. */
const COST = /(?:^|[^\p{L} ]) *for (?:all|an? \p{L}+ of) $/u
const MAKE_THAT = /\bmake (?:that|this) $/
/** "Show two candles" does not mean two of them. */
const OF_ONE = /^ (?:more )?(?:of|for|with|about) (?:the |my |our )?$/
/** "Size 8", "a box of 6", "in a set of 2", "from 9 to 5" and "boots 4-9", but not "I want a set of 4" */
const OF_THING =
  /\bsize $|(?<!(?<!\bin )\ba (?:set|series|pack|total) )\bof $|\d (?:to|till|until) $|\d ?[-–]$/
/** Whoever says "make it 20" means seconds, or something else that nobody here can know. */
const LONE_MAX = 12

/** "Vestergade 12" and "buy 2" count nothing that is made here. */
const isOfOther = (before: string) => {
  const word = /([\p{L}\p{M}']+) $/u.exec(before)?.[1]
  return word !== undefined && !SPOKEN.has(word)
}

/** "Make it three" and "two of the mug" count, "the first 5 seconds" and "in 10 days" do not. */
export const isLoneCount = (mark: Mark, [previous, next]: (Mark | undefined)[], said: string) => {
  const { is, from, to, count = 0 } = mark
  return (
    is === 'count' &&
    count <= LONE_MAX &&
    (previous?.to === from - 1 || !isOfOther(said.slice(0, from))) &&
    (MAKE_THAT.test(said.slice(0, from)) || !THE_ONE.test(said.slice(0, from))) &&
    !/\b(?:not|instead of|rather than|between|than|under|over|until|after|for|in|at|version|was|were|price,? (?:so|now|but)) $/.test(
      said.slice(0, from),
    ) &&
    !TOLD.test(said.slice(0, from)) &&
    !COST.test(said.slice(0, from)) &&
    ((LONE.test(said.slice(to)) && !OF_THING.test(said.slice(0, from))) ||
      (next?.is === 'product' && OF_ONE.test(said.slice(to, next.from))))
  )
}
