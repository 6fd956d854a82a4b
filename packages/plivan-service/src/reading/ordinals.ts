/** How people name a place in a row, as a part of a pattern. */
export const ORDINAL = 'first|1st|second|2nd|third|3rd|fourth|4th|last'

/** The first is 0, and the last -1. */
export const placeOf = (ordinal: string) =>
  ordinal === 'last' ? -1 : Math.floor(ORDINAL.split('|').indexOf(ordinal) / 2)

const NTH = ['first', 'second', 'third', 'fourth']
/** "Number 2" and "video 2", but not "video 2x" or "mug number 2" */
const NUMBERED =
  /(?<=^|[.,;:!?] |\b(?:make|and|but|only|just|is) )(?:the )?(?:number|nr\.?|no\.|#|video|picture|image) ?([1-4])(?= (?!(?:s|secs?|seconds?|min|minutes?|times|videos?|pictures?|more)\b)\p{L})/giu

/** "A second one" is one more. */
const ONE_MORE = new RegExp(String.raw`\ba (?:${ORDINAL}) one\b`, 'gi')

/** One of several results, as it is named elsewhere: "the second one". */
export const withOrdinals = (text: string) =>
  text
    .replace(ONE_MORE, 'one more')
    .replace(NUMBERED, (_, nth: string) => `the ${NTH[Number(nth) - 1]} one`)
