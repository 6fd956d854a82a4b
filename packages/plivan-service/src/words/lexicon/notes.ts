/* What notes on a result say beside what shall change. `words/wordings.ts` tells how a wording is written. */

export const NOTES = {
  praise: [
    'perfect/great/good/love/like/nice/lovely/wonderful/amazing/awesome/super/fine/beautiful/thanks/ok/okay',
    'thank you',
  ],
  /** "I like the one with the price" picks one, and changes none. */
  pricedOne: ['the one/version with the price', 'look/looks _ with the price'],
  /** What has a price keeps it, whatever the shop asks by now. */
  newPrice: ['new/right/current/latest price', 'change/update the price'],
  /** An earlier version */
  back: [
    'back to',
    'go back',
    'undo/revert/restore',
    'the original',
    'old one',
    'first/old/original/previous/earlier version',
    'version before',
  ],
  makes: ['make/redo'],
  /** "The text says Closer twice" tells how it is, and "make sure it says Free returns" how it shall be. */
  tellsWhatIs: [
    ',/and/but/because it/he/she still/just/only/now/also* says',
    'the/this/my/our _ that/which* still/just/only/now/also* says',
  ],
} as const
