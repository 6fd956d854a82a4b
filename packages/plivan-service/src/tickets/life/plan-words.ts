import { omit, type Order, type Wishes } from '../../orders/order.ts'
import { wishesInWords, wordsForWishes } from '../../orders/wishes-in-words.ts'
import { isKnownThing } from '../../products/product-kind.ts'
import type { Creative, Shop } from '../shop.ts'
import type { Work } from '../work.ts'
import { ideasFor } from './material.ts'
import { NO_NAME } from './photographed-product.ts'

const LIST = new Intl.ListFormat('en-GB')

/** "3 videos", "1 picture". */
export const amountOf = ({ media, count }: Pick<Work, 'media' | 'count'>) =>
  `${count} ${media === 'video' ? 'video' : 'picture'}${count === 1 ? '' : 's'}`

/** "2 videos and 1 picture" */
export const amountsOf = (work: Pick<Work, 'media' | 'count'>[]) =>
  LIST.format(
    (['video', 'image'] as const)
      .map((media) => ({
        media,
        count: work.reduce((sum, job) => (job.media === media ? sum + job.count : sum), 0),
      }))
      .filter(({ count }) => count > 0)
      .map(amountOf),
  )

/** "3 videos of the Hearth candle" */
export const whatOf = (work: Pick<Work, 'media' | 'count' | 'product' | 'shown'>, shop: Shop) =>
  `${amountOf(work)} of ${nameOf(work, shop)}`

/**
 * Describes what each job makes, with the wishes that only this job has. Jobs that would sound the
 * same get all their wishes.
 */
export function namesOf(work: Work[], shop: Shop) {
  const names = work.map((job) => whatOf(job, shop))
  const asked = work.map(wordsOfAll)
  const lengths = new Set(work.flatMap(({ media, seconds }) => (media === 'video' ? seconds : [])))
  return work.map(({ media, seconds, order }, at) => {
    const name = names[at] ?? ''
    const length = { ...(media === 'video' && { seconds }) }
    const isOnly = names.indexOf(name) === names.lastIndexOf(name)
    // Wishes that all jobs share are left out, unless there is only one job.
    const isSaid = (word: string) => work.length === 1 || !asked.every((all) => all.includes(word))
    const own = asked[at]?.filter(isSaid) ?? []
    const words = isOnly
      ? [...(lengths.size > 1 ? wordsForWishes(length) : []), ...own]
      : wordsForWishes({ ...length, ...order?.takes[0]?.wishes })
    return words.length > 0 ? `${name} (${words.join(', ')})` : name
  })
}

/**
 * The wishes that all results of a job share. Their words are left out, because the titles of the
 * ideas show them.
 */
function wordsOfAll({ order, isMuted }: Work) {
  const [first = [], ...others] = (order?.takes ?? []).map(({ wishes = {} }) =>
    // The order of a muted film still names its tune, which cannot be heard.
    wordsForWishes(omit(wishes, ['lines', 'ending', 'seconds', ...(isMuted ? ['music'] : [])])),
  )
  return first.filter((word) => others.every((words) => words.includes(word)))
}

const nameOf = ({ product: slug, shown }: Pick<Work, 'product' | 'shown'>, shop: Shop) =>
  productInWords(shop.product(slug) ?? shown)

/**
 * The name of a product in a sentence. Some need an article: "The Speckle mug", but "Luna", "Waddle
 * the Duck" and "My product"
 */
export function productInWords(product: { name: string } | undefined) {
  if (!product || product.name === NO_NAME) return 'your product'
  const isThing = /^\S+(?: \p{Ll}\S*)+$/u.test(product.name) || isKnownThing(product.name)
  return isThing && !/^(?:the|my|our|your) /i.test(product.name)
    ? `the ${product.name}`
    : product.name
}

/** The title and description of a plan. */
export function makingWords(work: Work[], shop: Shop) {
  const jobs = work.map((job) => ({ job, ideas: ideasFor(job, shop) }))
  const names = namesOf(work, shop)
  const [alike = [], ...others] = work.map(wordsOfAll)
  // The wishes that all jobs share, which the names leave out.
  const ofAll = alike.filter(
    (word) => others.every((all) => all.includes(word)) && !names[0]?.includes(word),
  )
  const [first, another] = jobs
  const isOne = first && !another
  const told = jobs.flatMap(({ job, ideas }, at) => [
    isOne ? startOf(job, ideas) : `${names[at]}: ${quoted(ideas)}.`,
    openingIn(job),
    endingIn(job),
    differencesIn(job),
  ])
  const said = told.join(' ')
  return {
    title: first?.ideas[0]?.title ?? 'A fresh start',
    brief: [...told, ...(isOne ? endOf(first.job, first.ideas, shop, said) : [])]
      .filter(Boolean)
      .join(' ')
      // The words on a picture may already end with a full stop.
      .replaceAll('.”.', '.”'),
    willDo: [
      `Makes ${LIST.format(names)}.`,
      ofAll.length > 0 && `All of them: ${ofAll.join(', ')}.`,
    ]
      .filter(Boolean)
      .join(' '),
  }
}

/**
 * The title and description of a plan that changes finished results. They list each change, so that
 * the operator knows it before paying.
 */
export function changeWords(
  work: Work[],
  results: { name: string; wishes?: Wishes | undefined }[],
) {
  const told = results.map(({ wishes = {} }) => wishesInWords(wishes))
  const [first, another] = results
  if (!another) {
    const words = told[0] ? `: ${told[0]}.`.replace('.”.', '.”') : '.'
    return { title: `Changes to ${first?.name}`, brief: `Only this one changes${words}` }
  }
  const names = results.map(({ name }, at) => `“${name}”${told[at] && ` (${told[at]})`}`)
  return {
    title: `Changes to ${amountsOf(work)}`,
    brief: `Only these change: ${LIST.format(names)}.`,
  }
}

function startOf({ media, order }: Work, ideas: Creative[]) {
  const isOne = ideas.length === 1
  const own = haveWords(order) ? order.takes.flatMap(({ wishes }) => saidBy(wishes?.lines)) : []
  const [words, another] = new Set(own)
  if (another) return `They say ${LIST.format(own)}.`
  if (words) return isOne ? `It says ${words}.` : `Each says ${words}, and looks different.`
  if (areSilent(media, ideas)) return isOne ? 'It has no words.' : 'They have no words.'
  // Shows the whole script of a film that is made to order.
  if (isOne) return (order && ideas[0]?.script) || ideas[0]?.line
  return `Each ${media === 'video' ? 'tells it' : 'shows it'} in its own way: ${quoted(ideas)}.`
}

const areSilent = (media: Work['media'], ideas: Creative[]) =>
  media === 'video' && ideas.every(({ script }) => script === '')

/** Quotes the first words if all results share them, such as "20% off". */
function openingIn({ order }: Work) {
  // The operator's own words replace the opening.
  const hooks = (order?.takes ?? []).map(({ line, hook = line, wishes }) =>
    wishes?.lines ? '' : hook,
  )
  const [first, ...others] = hooks
  const isShared = others.length > 0 && others.every((hook) => hook === first)
  return first && isShared ? `All of them open with “${first.replace(/\.$/, '')}”.` : ''
}

/** Quotes the closing words that the operator asked for, if all results share them. */
function endingIn({ order }: Work) {
  const [ending, another] = new Set(order?.takes.map(({ wishes }) => wishes?.ending))
  return ending && !another ? `The last words are “${ending}”.` : ''
}

/** "Among them: one square and 2 wide with no music." */
function differencesIn({ order }: Work) {
  const all = (order?.takes ?? []).map(({ wishes = {} }) =>
    wordsForWishes(haveWords(order) ? { ...wishes, lines: undefined } : wishes),
  )
  const own = all.map((words) =>
    words
      .filter((word) => !all.every((others) => others.includes(word)))
      .map((word) => (IS_THING.test(word) ? `with ${word}` : word))
      .join(' '),
  )
  const told = [...new Set(own.filter(Boolean))].map((words) => {
    const count = own.filter((each) => each === words).length
    return `${count === 1 ? 'one' : count} ${words}`
  })
  return told.length > 0 ? `Among them: ${LIST.format(told)}.` : ''
}

const IS_THING = /^(?:“|words|no words|price|\d)|music$/

/** Whether all results have words that the operator wrote. */
const haveWords = (order: Work['order']): order is Order =>
  order?.takes.every(({ wishes }) => wishes?.lines?.length) ?? false

const saidBy = (lines: readonly string[] = []) =>
  lines.length > 0 ? [lines.map((line) => `“${line}”`).join(' ')] : []

/** Lists the titles without numbered repeats. “$42 2” would read like the words on a picture. */
function quoted(ideas: Creative[]) {
  const titles = ideas.map(({ title }) => title.replace(/\.$/, ''))
  const isAgain = (title: string) =>
    titles.includes(title.replace(/(?<=.) \d+$/, '')) && / \d+$/.test(title)
  return LIST.format(titles.filter((title) => !isAgain(title)).map((title) => `“${title}”`))
}

function endOf(
  { media, product, shown: only, order }: Work,
  ideas: Creative[],
  shop: Shop,
  said: string,
) {
  const shown = shop.product(product)
  if (!shown && !only) return ['Your product has the last word.']
  // The order may have a price that differs from the shop's.
  const price = only?.price ?? shown?.price
  // A ready film's copy without words shows no price at its end either.
  const isPriceless = order?.takes.every(({ wishes }) => wishes?.price === '')
  const isPriced = media === 'video' && !isPriceless && (order || !areSilent(media, ideas))
  const end =
    isPriced && price && !said.includes(price) && `The last shot is for the price, ${price}.`
  // The script may already say the product's description.
  return [said.includes(shown?.about ?? '') ? '' : shown?.about, end]
}
