/** How people name a place in a row, as a part of a pattern. */
export const ORDINAL = 'first|1st|second|2nd|third|3rd|fourth|4th|last'

/** The first is 0, and the last -1. */
export const placeOf = (ordinal: string) =>
  ordinal === 'last' ? -1 : Math.floor(ORDINAL.split('|').indexOf(ordinal) / 2)
