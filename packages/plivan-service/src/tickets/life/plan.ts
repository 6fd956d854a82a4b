import type { Plan, PlanStep } from '@plivan/contract/records/plan.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import { NOBODY_FILMED } from '../../orders/nobody-filmed.ts'
import type { Wishes } from '../../orders/order.ts'
import { orderedWork } from '../../orders/ordered-work.ts'
import { settled, USUAL_SHAPE } from '../../orders/own-product.ts'
import { readOffer } from '../../orders/read-offer.ts'
import { bansIn, readWishes } from '../../orders/read-wishes.ts'
import { argsOf, type Work } from '../asked-work.ts'
import type { Media, Shop } from '../shop.ts'
import { editedResult, latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { editOf } from './changing.ts'
import { leftOut } from './left-out.ts'
import { logoOfRequest, photoOfRequest, unlistedProduct } from './photographed.ts'
import { makingWords, whatOf } from './plan-words.ts'
import { askedIn, ideasIn, productIn } from './questions.ts'
import { likeWords, workFromItem } from './work-from-item.ts'
import { workOfPlan } from './work-of.ts'

export function planFor(file: TicketFile, at: string, shop: Shop): Plan {
  const request = latestRequest(file)
  const asked = workAsked(file, shop)
  const edited = editedResult(file)
  const work = workSettled(file, asked, shop)
  const planSteps = work.length > 0 ? makingSteps(work, shop) : FIGURES_STEPS
  const words = {
    ...(work.length > 0 ? makingWords(work, shop) : FIGURES_WORDS),
    ...(edited && { title: `${edited}, once more`, brief: 'Only this one changes.' }),
    ...likeWords(file),
  }
  return {
    id: `${file.id}-plan-${file.plans.length + 1}`,
    ticketId: file.id,
    requestId: request.id,
    revision: request.revision,
    ...words,
    brief: [...leftOut(file, shop), words.brief].join(' '),
    steps: planSteps.map(({ label }) => label),
    assumptions: [
      ...assumptionsOf(asked, work),
      ...withoutPhoto(work),
      ...(wantsPeople(request.text) && isOrdered(file, shop) ? [NOBODY_FILMED] : []),
    ],
    inYourWords: ownWords(file, shop),
    references: [],
    change:
      edited === undefined
        ? null
        : { changes: request.text, keeps: 'Everything else stays as it is.', items: [] },
    notCarried: [],
    made: [],
    planSteps,
    status: 'proposed',
    model: null,
    usage: null,
    createdAt: at,
    approvedAt: null,
  }
}

/** What is asked for, with all that it is made from. */
function workSettled(file: TicketFile, asked: Work[], shop: Shop): Work[] {
  const edited = editedResult(file)
  if (edited !== undefined) return asked.map((job) => editOf(file, job, edited, shop))
  const isOrder = isOrdered(file, shop)
  const wishes = isOrder ? {} : wishesIn(file, asked[0]?.seconds ?? 0)
  const isOneProduct = new Set(asked.map(({ product }) => product)).size === 1
  const common = {
    shop,
    unlisted: unlistedProduct(file, shop),
    labels: file.labels,
    // A chat that ordered square videos goes on with them.
    before: file.plans.flatMap(workOfPlan).findLast(({ order }) => order)?.order,
    offer: isOrder ? {} : readOffer(ownTexts(file).join('\n')),
    logo: logoOfRequest(file),
    photo: isOneProduct ? photoOfRequest(file) : undefined,
    opening: openingIn(file, shop),
  }
  return asked.map((job) => {
    const bans = bansIn(shop.rules(shop.product(job.product)?.name ?? null))
    return settled(job, { ...common, wishes: { ...bans, ...wishes } })
  })
}

/** What the planner decides when nobody said it. The wizard's orders leave nothing open. */
function assumptionsOf(asked: Work[], work: Work[]) {
  if (!asked.some(({ media, order }) => media === 'video' && !order)) return []
  const isTall = work.every(({ order }) => !order || order.shape === USUAL_SHAPE)
  const isSilent = work.every(({ order }) =>
    order?.takes.every(({ wishes }) => wishes?.music === null),
  )
  return [...(isTall ? ['Tall, 9:16'] : []), isSilent ? 'Without music' : 'With music']
}

/** What the open requests say, without the words of an example that they follow. */
const ownTexts = (file: TicketFile) =>
  openRequests(file).map(({ text }) => besidesExample(text, file.labels))

/** "Make it square" does not take back what was said before. */
const wishesIn = (file: TicketFile, seconds: number) =>
  ownTexts(file).reduce<Wishes>(
    (before, text) => ({
      ...before,
      ...readWishes(text, { seconds: before.seconds ?? seconds }),
    }),
    {},
  )

const isOrdered = (file: TicketFile, shop: Shop) =>
  (orderedWork(file, shop) ?? workFromItem(file)) !== undefined

/** The wizard also offers videos in which somebody talks, or shows their hands. */
const wantsPeople = (request: string) =>
  /^Video \d+ · (?:.*, full sentences|(?:Touch|POV skit) · .*)$/m.test(request)

/** Said before it costs anything. */
const withoutPhoto = (work: Work[]) =>
  work.some(({ shown }) => shown?.photo === null)
    ? ['There is no photo, so it is made of words. Add one to see the product']
    : []

function workAsked(file: TicketFile, shop: Shop): Work[] {
  const ordered = orderedWork(file, shop) ?? workFromItem(file)
  if (ordered) return [ordered]
  const { answers } = latestRequest(file)
  const { media, products, seconds } = askedIn(file, shop)
  // The chosen idea belongs to one product, so the others get none.
  const ideaFor = (kind: Media, product: string | null) =>
    ideasIn(file, kind, shop, product).find(({ title }) => title === answers.idea)?.title ?? null
  const told = typeof answers.count === 'number' ? { count: answers.count } : {}
  if (editedResult(file) !== undefined) {
    const [asked = { media: 'video' as const }] = media
    return [{ ...asked, count: 1, product: productIn(file, shop), seconds, idea: null }]
  }
  const about = products.length > 0 ? products : [productIn(file, shop)]
  return media.flatMap((asked) =>
    about.map((product, place) => ({
      media: asked.media,
      count: shareOf(asked.count, about.length, place),
      ...told,
      product,
      seconds,
      idea: ideaFor(asked.media, product),
    })),
  )
}

/** Three videos for two products make two for the first and one for the second. */
const shareOf = (count: number, products: number, place: number) =>
  Math.max(Math.ceil((count - place) / products), 1)

const OPENING_MAX = 60
/** "Show it on a bike" is no opening. */
const TELLS_HOW =
  /^(?:please|show|make|use|put|let|film|have|start|with|in|on|at|as|like|no|a|an|the)\b/i

/** The idea that the operator wrote, when it can stand on a film. */
const openingIn = (file: TicketFile, shop: Shop) =>
  ownWords(file, shop, ['idea']).find(
    (idea) => idea.length <= OPENING_MAX && !TELLS_HOW.test(idea.trim()),
  )

/** The operator's own words about the idea and the audience. Chosen options are not included. */
function ownWords(file: TicketFile, shop: Shop, about = ['idea', 'audience']) {
  const { answers } = latestRequest(file)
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
        typeof words === 'string' && words !== '' && !ideas.some(({ title }) => title === words),
    )
}

function makingSteps(work: Work[], shop: Shop): PlanStep[] {
  const free = (skill: string, label: string): PlanStep => ({
    skill,
    label,
    cost: 'free',
    args: {},
  })
  const hasVideos = work.some(({ media }) => media === 'video')
  return [
    free('write_openings', hasVideos ? 'Write the opening lines' : 'Write the headlines'),
    ...(hasVideos ? [free('draw_key_frames', 'Draw the key frames')] : []),
    ...work.map((job): PlanStep => ({
      skill: 'run_ad_pipeline',
      label: `Make ${whatOf(job, shop)}`,
      cost: 'paid',
      args: argsOf(job, shop),
    })),
  ]
}

const FIGURES_WORDS = {
  title: 'Read the figures',
  brief: 'I look at what your ads spent and sold, and put the best ones first.',
  willDo: null,
}

const FIGURES_STEPS: PlanStep[] = [
  { skill: 'meta_insights', label: 'Read the results of your ads', cost: 'free', args: {} },
  { skill: 'write_answer', label: 'Put them in order', cost: 'free', args: {} },
]
