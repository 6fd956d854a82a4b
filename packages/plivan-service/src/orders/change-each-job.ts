import { isDeepStrictEqual } from 'node:util'
import { withAll } from './change-jobs.ts'
import { type Group, withWishes } from './job-groups.ts'
import { isMedia, type Mark } from './job-marks.ts'
import type { Job } from './job.ts'
import type { Wishes } from './order.ts'

type WishesIn = (words: string) => Wishes

/**
 * The jobs of a plan after words such as "the lamp darker, the mug square" or "the video …, the picture …".
 * Undefined when these say nothing else of one than of the next.
 */
export function changeEachJob(
  jobs: Job[],
  marks: readonly Mark[],
  said: string,
  wishesIn: WishesIn,
) {
  const told = groupsTold(marks, said, wishesIn)
  if (!told) return undefined
  const wishesOf = (job: Job) =>
    told.groups.find(({ products: [about], media }) =>
      about === undefined ? media === job.media : about === job.product,
    )?.wishes ?? {}
  return { jobs: jobs.map((job) => withAll(job, wishesOf(job))), own: told.own }
}

/** What is said of each product that words name, or of each kind where they name no product. */
function groupsTold(marks: readonly Mark[], said: string, wishesIn: WishesIn) {
  const ofProducts = marks.filter(({ product }) => product)
  const named = ofProducts.length > 0 ? ofProducts : marks.filter(({ is }) => isMedia(is))
  const spoken = named.map(({ from, to, is, product }, at): Group => {
    // "…, the mug square, with calm music" goes on with both.
    const pause = said.slice(to).search(/[,.;]/)
    const end = named[at + 1]?.from ?? (pause < 0 ? said.length : to + pause)
    const media = isMedia(is) ? is : 'video'
    return { from, to: end, media, count: undefined, products: product ? [product] : [] }
  })
  const { groups, own } = withWishes(spoken, said, wishesIn)
  // "The lamp and the mug square, the vase wide", and "the lamp is fine, the mug darker"
  const leadsOn = ({ wishes = {} }: Group, at: number) =>
    Object.keys(wishes).length === 0 &&
    LEADS_ON.test(said.slice(named[at]?.to, named[at + 1]?.from))
  const all = groups.map((group, at) => {
    const { wishes } = groups.find((each, place) => place >= at && !leadsOn(each, place)) ?? {}
    return wishes && { ...group, wishes }
  })
  const told = all.filter((group) => group !== undefined)
  const isAlike = told.every(({ wishes }) => isDeepStrictEqual(wishes, told[0]?.wishes))
  return own.length === 0 || isAlike || told.length < all.length ? undefined : { groups: told, own }
}

const LEADS_ON = /^(?:,? and|,)?(?: (?:the|my|our))? ?$|^ (?:too|as well)\W*$/
