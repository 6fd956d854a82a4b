import { nameInAddress } from '../../media/public-files.ts'
import { orderedCreatives } from '../../orders/ordered-creatives.ts'
import type { Creative, Shop } from '../shop.ts'
import type { Work } from '../work.ts'

/**
 * Everything that a run can deliver: the ordered takes or the shop's ready material, and changed
 * results.
 */
export const materialFor = (work: Work, shop: Shop, media = work.media): Creative[] => [
  ...(work.order && media === work.media
    ? orderedCreatives(work, work.order, shop)
    : shop.creatives(media, work.product).map((film) => inLength(film, work.seconds, shop))),
  ...changedCreatives(work, shop, media),
]

/** Gives a ready film the length that was paid for. Runs in the past deliver it as it is. */
const inLength = (film: Creative, seconds: number, shop: Shop): Creative =>
  film.seconds === null || shop.isPast
    ? film
    : { ...film, seconds, url: shop.orderedAddress({ film: nameInAddress(film.url), seconds }) }

const changedCreatives = (work: Work, shop: Shop, media: Work['media']) =>
  (work.changed ?? [])
    .filter((each) => each.media === media)
    .flatMap(({ order, look, ...made }) =>
      orderedCreatives({ ...work, ...made }, { ...order, look }, shop),
    )

/** One idea for each requested result, the chosen ones first. */
export function ideasFor(work: Work, shop: Shop) {
  const all = materialFor(work, shop)
  // The takes of an order are already in the planned sequence.
  const ideas = work.order && work.ideas ? [] : (work.ideas ?? [work.idea])
  // Remakes of an idea have the same name, so only the first one counts.
  const chosen = ideas.flatMap((idea) => all.find(({ title }) => title === idea) ?? [])
  return [...new Set([...chosen, ...all])].slice(0, work.count)
}

/** Moves the work on to other pictures until none of it was made before. */
export const inNewPictures = (work: Work, shop: Shop): Work =>
  work.order && ideasFor(work, shop).some(shop.isMade)
    ? inNewPictures({ ...work, order: { ...work.order, look: (work.order.look ?? 0) + 1 } }, shop)
    : work

/** The idea of each result of a job, whatever words are on it. */
export const ideaTitlesOf = (work: Work, shop: Shop): readonly string[] =>
  work.ideas ?? ideasFor(work, shop).map(({ title }) => title)
