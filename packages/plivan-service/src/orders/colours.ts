import { anyOf } from '@plivan/contract/word-patterns.ts'

export const COLOUR = anyOf(
  'blue, red, green, yellow, black, white, pink, purple, orange, brown, grey, gray, beige',
)

/** "Green", "sage green", "new colour" and "red stripes", but not "background green" */
const IS_COLOUR = new RegExp(
  `^(?:in )?(?:(?:new|dark|light|bright|pale|sage|olive|mint|navy|sky) )?(?:${COLOUR}|colou?rs?)(?: (?:stripes?|dots|checks|pattern|edges?|rim|trim|handles?|straps?|buttons))?$`,
)
export const isColour = (words: string) => IS_COLOUR.test(words)
