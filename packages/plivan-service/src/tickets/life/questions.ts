import type { Question, QuestionItem, QuestionOption } from '@plivan/contract/records/message.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { followsExample } from '../../orders/example-builds.ts'
import { COUNT_MAX, type Job } from '../../orders/job.ts'
import { printLimitsIn } from '../../orders/limits.ts'
import { productsNamed } from '../../orders/product-names.ts'
import { keepsOrder, openWizardOrder } from '../../orders/wizard-order.ts'
import { wantsOtherIdea } from '../../words/intent.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { IDEAS_MAX, type Shop } from '../shop.ts'
import {
  editedResultName,
  latestRequest,
  openItem,
  planBefore,
  roundOf,
  type TicketFile,
} from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'
import { askedIn } from './asked-in.ts'
import {
  LOGO_QUESTION,
  photosToAskAbout,
  productPhoto,
  questionAboutPhotos,
} from './photo-roles.ts'
import {
  isUnnamed,
  logoOfRequest,
  nameInRequests,
  photographedProduct,
  messagesOfRequest,
  unlistedProduct,
} from './photographed-product.ts'
import { wantedAds } from './wanted-ads.ts'
import {
  isPhotoUnclear,
  isThisUnseen,
  productIn,
  productsInOne,
  productsMeant,
  productsPlanned,
} from './which-product.ts'

/** The subjects of the planner's questions. Each is also the key of its answer in the request. */
type Subject = 'photos' | 'product' | 'photo' | 'name' | 'idea'

const OPTIONS_MAX = 4
/** A request of at least this length describes its own idea. */
const FULL_BRIEF = 160

/** The subject that the planner must ask about next, if any. */
export function nextSubject(file: TicketFile, shop: Shop): Subject | undefined {
  const { text, answers } = latestRequest(file)
  const asked = askedIn(file, shop)
  const isAnswered = (subject: Subject) => subject in answers
  if (asked.jobs.length === 0 || openItem(file)) return undefined
  // Even orders that run without approval need these answers: the product may be unknown, or one of
  // several.
  if (!isAnswered('product') && mustChooseProduct(file, shop)) return 'product'
  if (!isAnswered('photo') && mustSeeProduct(file, shop)) return 'photo'
  if (!isAnswered('idea') && refusesIdea(file, shop)) return 'idea'
  if (file.autoExecute || file.referenceAsset) return undefined
  if (editedResultName(file) !== undefined) return undefined
  if (!isAnswered('photos') && photosInQuestion(file, shop).length > 0) return 'photos'
  const isSeen = isAnswered('product') || isAnswered('photo')
  if (!isSeen && asked.jobs.every(({ product }) => product === null) && !knowsProduct(file))
    return 'product'
  if (!isAnswered('name') && lacksName(file, asked.jobs, shop)) return 'name'
  // "A bit shorter" keeps the idea, "one more video" needs a new one.
  const isNew = asked.namesMedia || file.requests.length === 1
  const order = openWizardOrder(file, shop)
  const isOrdered = order !== undefined && asked.jobs.every((job) => keepsOrder(order, job))
  const isDescribed = isOrdered || text.length >= FULL_BRIEF || hasIdea(file, shop)
  if (!isAnswered('idea') && isNew && !isDescribed) return 'idea'
  return undefined
}

const photosInQuestion = (file: TicketFile, shop: Shop) =>
  photosToAskAbout(file, isPhotoUnclear(file, shop))

const hasIdea = (file: TicketFile, shop: Shop) =>
  followsExample(file.labels) ||
  Boolean(askedIn(file, shop).wishes.lines?.length) ||
  wantedAds(file, shop).some(({ repeats }) => repeats)

/** Whether the newest request asks for another idea than the one in the waiting plan. */
export const refusesIdea = (file: TicketFile, shop: Shop) =>
  wantsOtherIdea(latestRequest(file).text) &&
  planBefore(file)?.change === null &&
  !file.referenceAsset &&
  !hasIdea(file, shop)

/** "The speckle mug" may be the large or the small one. Orders are not started on a guess. */
const mustChooseProduct = (file: TicketFile, shop: Shop) =>
  (!shop.isPast && !photographedProduct(file) && productsMeant(file, shop).length > 1) ||
  (isProductOpen(file, shop) &&
    file.autoExecute &&
    !nameInRequests(file) &&
    (askedIn(file, shop).unread.length > 0 || (shop.products.length > 1 && !shop.isStocked(null))))

/** Whether the request means a product that the shop does not list and that no photo shows. */
function mustSeeProduct(file: TicketFile, shop: Shop) {
  if (isThisUnseen(file, shop)) return true
  const name = nameInRequests(file)
  // "The mug and the lamp together" names two listed products.
  const isUnlisted = name !== undefined && productsNamed(name, shop.products).length === 0
  return isProductOpen(file, shop) && (shop.products.length === 0 || isUnlisted)
}

const isProductOpen = (file: TicketFile, shop: Shop) =>
  !shop.isPast && productIn(file, shop) === null && !photographedProduct(file)

/**
 * Whether the chat has shown its product. The clip of an example ad shows another shop's product,
 * and links are not opened.
 */
const knowsProduct = (file: TicketFile) =>
  (file.photoProducts ?? []).length > 0 ||
  photographedProduct(file) !== undefined ||
  (!followsExample(file.labels) &&
    latestRequest(file).attachmentIds.length > unseenIn(file) + (logoOfRequest(file) ? 1 : 0))

/** The number of attachments that cannot show a product: links, songs and documents. */
const unseenIn = (file: TicketFile) =>
  file.messages
    .filter(({ revision }) => revision === roundOf(file))
    .flatMap(({ attachments }) => attachments)
    .filter(({ kind }) => kind !== 'image' && kind !== 'video').length

/**
 * Whether to ask for the product's name. Films end with the name, and a photo does not reveal it.
 */
function lacksName(file: TicketFile, jobs: readonly Job[], shop: Shop) {
  const isOne = new Set(jobs.map(({ product }) => product)).size === 1
  if (!isOne || jobs.every(({ media }) => media !== 'video')) return false
  const listed = shop.product(productIn(file, shop))
  const shown = messagesOfRequest(file).findLast((message) => productPhoto({ messages: [message] }))
  const isFilmed = file.plans
    .filter(({ createdAt }) => listed || !shown || createdAt >= shown.createdAt)
    .flatMap(workOfPlan)
    .some(({ media }) => media === 'video')
  if (isFilmed) return false
  return listed
    ? isUnnamed(listed.name)
    : shown !== undefined && !photographedProduct(file)?.isNamed
}

export function questionAbout(subject: Subject, file: TicketFile, shop: Shop): Question {
  const question = questionOf(subject, file, shop)
  const told = printLimitsIn(latestRequest(file).text)
  const isLimited = subject === 'product' && askedIn(file, shop).isTooMany
  const isInOne = subject === 'product' && productsInOne(file, shop).length > 0
  const limit = [
    ...(isLimited ? [`I make up to ${COUNT_MAX} at once.`] : []),
    ...(isInOne ? ['Each ad shows one product.'] : []),
  ]
  return { ...question, text: [...told, ...limit, question.text].join(' ') }
}

function questionOf(subject: Subject, file: TicketFile, shop: Shop): Question {
  if (subject === 'photos') {
    const products = [...productsPlanned(file, shop)].map((slug) => shop.product(slug)?.name)
    return questionAboutPhotos(photosInQuestion(file, shop), products)
  }
  if (subject === 'photo') return questionForPhoto(file, shop)
  if (subject === 'name') {
    const text = 'What is it called? The video ends with its name.'
    return { text, options: [], allowFreeText: true }
  }
  const { jobs } = askedIn(file, shop)
  if (subject === 'product') {
    const meant = productsMeant(file, shop)
    const offered = shop.products.filter(({ slug }) => meant.length === 0 || meant.includes(slug))
    const options = offered.slice(0, OPTIONS_MAX).map(({ slug, name, price, imageUrl }) => ({
      id: slug,
      label: name,
      description: price,
      imageUrl,
    }))
    return { text: 'Which product is this for?', options, allowFreeText: true }
  }
  const [{ media: kind, count } = { media: 'video' as const, count: 1 }] = jobs
  const text =
    count > 1
      ? 'Which idea should I start from?'
      : `Which idea fits this ${kind === 'video' ? 'video' : 'picture'}?`
  const options = ideasIn(file, kind, shop).slice(0, IDEAS_MAX).map(asOption)
  if (count === 1) return { text, options, allowFreeText: true }
  return {
    text: `${kind === 'video' ? 'Three' : 'Two'} quick things before I plan`,
    options: [],
    allowFreeText: false,
    questions: [
      item({ id: 'idea', type: 'options', label: 'Idea', text, options, allowFreeText: true }),
      item({
        id: 'audience',
        type: 'text',
        label: 'Audience',
        text: 'Who should stop scrolling?',
        sub: 'A few words are enough',
        allowFreeText: true,
      }),
      ...(kind === 'video'
        ? [
            item({
              id: LOGO_QUESTION,
              type: 'attach',
              label: 'Logo',
              text: 'Should your logo be in them?',
              sub: 'It stands at the end, with the name of your shop',
              accept: 'image',
              allowFreeText: true,
            }),
          ]
        : []),
    ],
  }
}

/** Asks for a photo of the product, and warns that without one the film is made of words. */
function questionForPhoto(file: TicketFile, { products }: Shop): Question {
  const name = nameInRequests(file)
  const { product } = latestRequest(file).answers
  const told = [
    ...file.requests.map(({ text }) => text),
    typeof product === 'string' ? product : '',
  ]
  const isCalled = told.map(namesIn).some(({ called, ordered }) => called ?? ordered?.thing)
  const thing = name && (isCalled ? `“${name}”` : `the ${lowerFirst(name)}`)
  return {
    text: thing ? `Do you have a photo of ${thing}?` : 'Which product is this for?',
    options: [],
    allowFreeText: false,
    questions: [
      item({
        id: 'picture',
        type: 'attach',
        label: 'Photo',
        text: 'Show it to me',
        sub: `${products.length > 0 ? 'Or write which of your products it is' : 'One photo is enough'}. Without a photo I can only make it of words`,
        accept: 'image',
        allowFreeText: true,
      }),
      ...(name
        ? []
        : [
            item({
              id: 'name',
              type: 'text',
              label: 'Name',
              text: 'What is it called?',
              allowFreeText: true,
            }),
          ]),
    ],
  }
}

/** A proper name keeps its capital letter. */
const lowerFirst = (name: string) =>
  /\s\p{Lu}/u.test(name) ? name : name.charAt(0).toLowerCase() + name.slice(1)

const item = (more: Partial<QuestionItem> & Pick<QuestionItem, 'id' | 'type' | 'text'>) => ({
  options: [],
  allowFreeText: false,
  multiSelect: false,
  required: false,
  ...more,
})

type Idea = ReturnType<Shop['ideas']>[number]

const asOption = ({ title, line, poster }: Idea, at: number): QuestionOption => ({
  id: title,
  label: title,
  description: line,
  imageUrl: poster,
  ...(at === 0 && { recommended: true }),
})

/** Ideas for the product that the chat is about. */
export const ideasIn = (file: TicketFile, media: Media, shop: Shop, slug = productIn(file, shop)) =>
  shop.ideas(media, slug, slug === null ? unlistedProduct(file, shop) : undefined)
