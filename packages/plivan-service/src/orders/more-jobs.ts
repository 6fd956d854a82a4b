import { THE } from './job-groups.ts'
import type { Asked, Job } from './job.ts'
import { SHAPE } from './read-wishes.ts'

const ALSO =
  /^(?:[\w' ]*\b(?:yes|ok|okay|good|great|nice|perfect|cool)\b[ ,.!]*)?(?:and\b|\+)|\bnew 1\b|(?<!\bbut )\bsame for (?:the|my|our)\b|\btoo(?=\W*$|,? (?:please|pls|but|so|then|and|because|for)\b)/
const OF_ALL = /\b(?:all|both|each|everything)\b/
/** "Make it wide. Also for the mug" asks for two wide ones. */
const OF_BOTH = /^\W*make (?:it|this|that|them)\b.*\b(?:also|and (?:make )?1(?= for))\b/

/** Whether words ask for something beside what is there. `isAlso` tells that they hold a word for it. */
export function addingIn(said: string, isAlso: boolean, isOpen: boolean) {
  const isOfBoth = OF_BOTH.test(said)
  const isMore = isOfBoth || isAlso || ALSO.test(said)
  /** It is made together with what is there. What is made already stays as it is. */
  const isAdded = isMore && (isOpen || isOfBoth)
  /** "Plus a square picture" says nothing of the video that is there. */
  const isOfAdded = isAdded && !isOfBoth && !OF_ALL.test(said)
  return { isMore, isAdded, isOfAdded }
}

/** "One second longer" names no other one. */
const ANOTHER = new RegExp(
  [
    String.raw`(?<!${THE})\b(?:version\b|1 (?:more )?(?:(?:for|in|with(?:out)?)\b|${SHAPE.source}))`,
    // "Could we have a square one as well?"
    String.raw`\ban? (?:[\w-]+ ){1,2}1 (?:too|as well|also)\b`,
    String.raw`\balso in (?:an? )?${SHAPE.source}`,
    String.raw`(?:^|\bin )(?:an? )?${SHAPE.source} (?:too|as well)\b`,
  ].join('|'),
  'u',
)

/** "A 30 second version too" and "also for the mug" name no videos or pictures, and mean the kind that is there. */
export function moreOf(
  { products, count, isAlike, isEach }: Asked,
  jobs: Job[],
  said: string,
): Job[] {
  const [first] = jobs
  const isNamed = count !== undefined || ANOTHER.test(said)
  if (!first || !(isNamed || products.length > 0)) return []
  const number = count ?? 1
  // "With the mug as well as the vase" names one that is there.
  const isNew = (product: string) => isNamed || jobs.every((job) => job.product !== product)
  // "The same for the mug" is a video and a picture where both were made of the lamp.
  const alike = jobs.filter(({ product }) => product === first.product)
  if (isAlike && count === undefined && products.length > 0)
    return products.filter(isNew).flatMap((product) => alike.map((job) => ({ ...job, product })))
  // "One more for each" is one of all that is there.
  const present = isEach ? [...new Set(jobs.map(({ product }) => product))] : [first.product]
  const about = products.length > 0 ? products.filter(isNew) : present
  return about.map((product) => {
    const { media } = jobs.find((job) => job.product === product) ?? first
    return { media, count: number, product }
  })
}
