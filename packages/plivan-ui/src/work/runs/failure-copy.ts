import { plural } from '../../lib/words.ts'

const credits = (n: number) => plural(n, 'credit')
const shortfall = (needed: number, left: number) =>
  `Not enough credits: ${needed} needed, ${left} left`

/** Why work failed, what happened to its credits, and what to do next. */
export const FAILURE_COPY = {
  notEnoughCredits: 'Not enough credits',
  notEnoughCreditsOf: shortfall,
  notAllowed: 'This content is not allowed in ads',
  ours: 'Something went wrong on our side',
  tooLong: 'This took too long and was stopped',
  page: 'The product page could not be read',
  couldNotStart: 'This could not be started',
  notFinished: 'This could not be finished',
  creditsBack: (n: number) => `Your ${credits(n)} ${n === 1 ? 'is' : 'are'} back.`,
  creditsHeld: (n: number) => `Your ${credits(n)} stay with it: it goes on without a new charge.`,
  creditsKept: (n: number) =>
    `Your ${credits(n)} stay with it: making it again costs nothing extra.`,
  noCredits: 'There is nothing to refund.',
  oursCredits: 'Making it again costs nothing extra.',
  short: {
    notEnoughCredits: 'Out of credits',
    notEnoughCreditsOf: shortfall,
    notAllowed: 'Not allowed in ads',
    ours: 'Our fault',
    tooLong: 'Took too long',
    page: 'Page not readable',
    couldNotStart: 'Could not start',
    notFinished: 'Not finished',
    creditsBack: (n: number) => `${credits(n)} back`,
    creditsHeld: (n: number) => `${credits(n)} kept for the next try`,
    noCredits: 'nothing to refund',
    skipped: 'Skipped',
    paused: 'Paused',
    notStarted: 'Not started',
  },
  next: {
    change: 'Change what it shows or says, then make it again.',
    addPhotos: 'Add photos of the product, then make it again.',
    makeAgain: 'Make it again.',
    makeAgainLater: 'Make it again in a few minutes.',
  },
}
