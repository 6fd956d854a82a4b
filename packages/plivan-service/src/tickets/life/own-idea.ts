import { quotesIn } from '../../orders/quotes.ts'
import { capital } from '../../words/naming/split-off-name.ts'
import { textBegins, textBetween } from '../../words/sayings.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, type TicketFile } from '../ticket-file.ts'
import { offeredOptions } from './offered-options.ts'
import { LOGO_QUESTION } from './photo-roles.ts'
import { ideasIn } from './questions.ts'

const OPENING_MAX = 60

/**
 * Removes the polite words around an idea: "Great! How about lazy Sundays?" becomes "Lazy Sundays".
 */
function withoutManners(idea: string) {
  const told = textBetween('beforeIdea', 'afterIdea', idea)
  // The question mark belongs to the words that were removed.
  return capital(told === idea ? told : told.replace(/\?$/, ''))
}

/**
 * The operator's own idea, if it can be shown in a film. If the idea quotes words, only these are
 * shown.
 */
export const openingIn = (file: TicketFile, shop: Shop) =>
  ownWords(file, shop, ['idea'])
    .map(withoutManners)
    .map((idea) => quotesIn(idea)[0] ?? (textBegins('tellsHow', idea) ? '' : idea))
    .find((idea) => idea && idea.length <= OPENING_MAX)

/** The operator's own words about the idea and the audience. Chosen options are not included. */
export function ownWords(
  file: TicketFile,
  shop: Shop,
  about = ['idea', 'audience', LOGO_QUESTION],
) {
  const { answers } = latestRequest(file)
  const offered = offeredOptions(file)
  const ideas = [
    ...shop.creatives('video', null),
    ...shop.creatives('image', null),
    ...ideasIn(file, 'video', shop),
    ...ideasIn(file, 'image', shop),
  ]
  return about
    .map((subject) => answers[subject])
    .filter(
      (words): words is string =>
        typeof words === 'string' &&
        words !== '' &&
        !offered.includes(words) &&
        !ideas.some(({ title }) => title === words),
    )
}
