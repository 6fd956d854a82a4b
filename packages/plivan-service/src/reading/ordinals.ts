/** The ordinals that people use for an option, as part of a regular expression. */
export const ORDINAL = 'first|1st|second|2nd|third|3rd|fourth|4th|last'

/** The index of an ordinal: 0 for the first, -1 for the last. */
export const placeOf = (ordinal: string) =>
  ordinal === 'last' ? -1 : Math.floor(ORDINAL.split('|').indexOf(ordinal) / 2)
