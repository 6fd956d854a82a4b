import { means, type Sense, sensesIn } from '../../words/senses.ts'
import type { Shop } from '../shop.ts'
import { openRequests, type TicketFile } from '../ticket-file.ts'
import { drawnAs, takeAt } from './changing.ts'
import {
  type Finished,
  isDelivered,
  resultsMeantIn,
  resultBefore,
  resultsWithProducts,
} from './finished.ts'
import { askedInNotes } from './orders-beside-results.ts'

/**
 * Whether a word leaves open which result is meant, as in "another one" and "a square video too",
 * but not in "the first video in square too".
 */
const isAny = (sense: Sense, at: number, all: readonly Sense[]) =>
  means(sense, 'anew', 'more') ||
  (/^(?:video|image)$/.test(sense.means.media ?? '') && !means(all[at - 1], 'nth'))

/**
 * The finished result that the operator also wants in another form, as in "a square one too" and
 * "also in landscape for my website".
 */
export function resultToVary(file: TicketFile, shop: Shop): Finished | undefined {
  // All open requests count: after "one more", "And slower" changes the new idea.
  const text = openRequests(file)
    .map((request) => request.text)
    .join('\n')
  if (shop.isPast || !isDelivered(file) || sensesIn(text, []).some(isAny)) return undefined
  const { isMore, jobs, wishes } = askedInNotes(file, shop)
  const [job, ...others] = jobs
  const isSaid = Object.keys({ ...wishes, ...job?.each?.[0] }).length > 0
  if (!isMore || !job || others.length > 0 || !isSaid) return undefined
  const alike = resultsWithProducts(file).filter(
    ({ media, product }) => media === job.media && (job.product ?? product) === product,
  )
  // If there are several results, the text has to say which one, as in "The first one in tall too".
  const [made, another] = alike.length > 1 ? resultsMeantIn(file, text, shop, alike).results : alike
  return another || (alike.length === 1 && job.count > 1) ? undefined : made
}

/**
 * The idea, look and wishes of a finished result, for a new one with the same words, music and
 * pictures.
 */
export function traitsOfResult(result: Finished, shop: Shop) {
  const { concept, earlier } = resultBefore(result)
  const take = earlier && takeAt(concept, earlier, shop)
  const { music, look } = (earlier && drawnAs(concept, earlier, shop)) ?? {}
  return { idea: take?.name, look, wishes: { ...(music && { music }), ...take?.wishes } }
}
