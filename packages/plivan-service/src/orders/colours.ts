import { anyOf } from '@plivan/contract/word-patterns.ts'
import { LIMIT_LISTS } from '../words/lexicon/limits.ts'

export const COLOUR = anyOf(LIMIT_LISTS.COLOUR)

/** "Green", "sage green", "new colour" and "red stripes", but not "background green" */
const IS_COLOUR = new RegExp(
  `^(?:in )?(?:(?:new|dark|light|bright|pale|sage|olive|mint|navy|sky) )?(?:${COLOUR}|colou?rs?)(?: (?:stripes?|dots|checks|pattern|edges?|rim|trim|handles?|straps?|buttons))?$`,
)
export const isColour = (words: string) => IS_COLOUR.test(words)
