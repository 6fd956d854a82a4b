import { wouldChange } from '../../orders/current-result.ts'
import type { Job } from '../../orders/job.ts'
import { omit } from '../../orders/order.ts'
import { readRequest } from '../../orders/read-request.ts'
import { means, type Sense, sensesIn } from '../../words/senses.ts'
import { priceAt, type Shop } from '../shop.ts'
import { openRequests, type TicketFile } from '../ticket-file.ts'
import { askedIn } from './asked-in.ts'
import { drawnAs, takeAt } from './changing.ts'
import { currentResultIn } from './editing.ts'
import {
  type Finished,
  isDelivered,
  resultsMeantIn,
  resultBefore,
  resultsWithProducts,
} from './finished.ts'
import { askedInNotes } from './orders-beside-results.ts'

export interface WantedAds extends Job {
  /**
   * The finished result that this ad repeats in another form, as in "a square one too". It keeps
   * the words, pictures and music unless the chat asks for others. `idea` stands for it in the plan,
   * and begins with the id of the result, so that later requests find the result again.
   */
  repeats?: { result: Finished; idea: string }
}

/** Whether the plan lists an ad that repeats this result under the idea. */
export const isRepeatOf = (resultId: string, idea: string | null | undefined) =>
  idea?.startsWith(`${resultId} `) === true

/** The ads that the chat asks for. Each one that repeats a finished result is a job of its own. */
export function wantedAds(file: TicketFile, shop: Shop): WantedAds[] {
  const { jobs } = askedIn(file, shop)
  if (shop.isPast || !isDelivered(file)) return jobs
  const wanted = jobs.flatMap((job): WantedAds[] => {
    const results = resultsRepeated(job, file, shop)
    const again = results.flatMap((result, at): WantedAds[] => {
      if (!result) return []
      const repeats = { result, idea: job.ideas?.[at] ?? `${result.id} ${at}` }
      return [{ ...job, count: 1, each: job.each?.slice(at, at + 1), repeats }]
    })
    if (again.length === 0) return [job]
    const isNew = (_: unknown, at: number) => !results[at]
    const count = results.filter(isNew).length
    const others = { count, each: job.each?.filter(isNew), ideas: job.ideas?.filter(isNew) }
    return count > 0 ? [...again, { ...job, ...others }] : again
  })
  // "Both in square too" leaves out the one that is square already.
  const missing = wanted.filter((ad) => !isThere(ad, file, shop))
  return missing.length > 0 ? missing : wanted
}

/** The finished result that each ad of a job repeats. Undefined for a new ad. */
function resultsRepeated(job: Job, file: TicketFile, shop: Shop): (Finished | undefined)[] {
  const { count, each, ideas } = job
  const { wishes } = askedIn(file, shop)
  const alike = resultsAlike(job, file, shop)
  // After "one more", an ad in the waiting plan still repeats its result.
  const planned = ideas?.map((idea) => alike.find(({ id }) => isRepeatOf(id, idea)))
  const isSaid = Object.keys({ ...wishes, ...each?.[0] }).length > 0
  const mayRepeat = planned?.some(Boolean) ?? (isSaid && askedInNotes(file, shop).isMore)
  const text = textOf(file)
  if (!mayRepeat || sensesIn(text, []).some(isAny)) return planned ?? []
  const [only, another] = alike
  // "A square one and a wide one too" asks for two forms of the same result.
  const forms = new Set(each?.map((own) => JSON.stringify({ ...wishes, ...own })))
  if (only && !another && forms.size === count) return Array.from(forms, () => only)
  if (planned) return planned
  const { results, named } = resultsMeantIn(file, text, shop, alike)
  const meant = another ? results : alike
  // If one of four was left out, "also in square" means the three others.
  const areAll = !each && named.size === 0 && meant.length < count
  // "A square one too" does not say which of several results it means.
  return areAll || meant.length === count ? meant : []
}

/** The finished results that an ad of a job may repeat. */
function resultsAlike(job: Job, file: TicketFile, shop: Shop) {
  // "The second one in square too" may mean the one of another product.
  const isOpen = !job.ideas && askedIn(file, shop).jobs.length === 1
  const jobs = isOpen ? [job, ...askedInNotes(file, shop).jobs] : [job]
  return resultsWithProducts(file).filter((result) =>
    jobs.some(
      ({ media, product }) =>
        result.media === media && (product ?? result.product) === result.product,
    ),
  )
}

/**
 * Whether a word leaves open which result is meant, as in "another one" and "a square video too",
 * but not in "the first video in square too".
 */
const isAny = (sense: Sense, at: number, all: readonly Sense[]) =>
  means(sense, 'anew', 'more') ||
  (/^(?:video|image)$/.test(sense.means.media ?? '') && !means(all[at - 1], 'nth'))

/** Whether the result that an ad repeats is already as the chat wants it. */
export function isThere({ repeats, each }: WantedAds, file: TicketFile, shop: Shop) {
  const present = repeats && currentResultIn(file, repeats.result, shop)
  const { offer } = readRequest(textOf(file), shop)
  const wishes = { ...askedIn(file, shop).wishes, ...each?.[0] }
  return present !== undefined && Object.keys(offer).length === 0 && !wouldChange(wishes, present)
}

const textOf = (file: TicketFile) =>
  openRequests(file)
    .map(({ text }) => text)
    .join('\n')

/** What an ad takes over from the finished result that it repeats. */
export function traitsOfResult(result: Finished, shop: Shop) {
  const { concept, earlier } = resultBefore(result)
  const take = earlier && takeAt(concept, earlier, shop)
  const { music, look } = (earlier && drawnAs(concept, earlier, shop)) ?? {}
  const words = earlier?.order?.words
  const product = shop.product(earlier?.product ?? null)
  const { isMuted, madeAt } = result.told
  // A price that was corrected on the ad counts until the shop changes its own.
  const isOutdated =
    take?.wishes?.price &&
    product &&
    typeof madeAt === 'string' &&
    priceAt(product, madeAt) !== product.price
  const wishes = {
    ...(result.media === 'video' && music !== undefined && { music }),
    ...(words && { lines: [words] }),
    ...omit(take?.wishes ?? {}, isOutdated ? ['seconds', 'price'] : ['seconds']),
    ...(isMuted === true && { music: null }),
  }
  return {
    idea: take?.name,
    finished: take && { take: { ...take, wishes }, shown: earlier.shown },
    look,
    before: earlier?.order,
  }
}
