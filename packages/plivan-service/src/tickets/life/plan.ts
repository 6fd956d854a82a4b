import type { Plan, PlanStep } from '@plivan/contract/records/plan.ts'
import { argsOf, type Work, workOf } from '../asked-work.ts'
import type { Creative, Media, Shop } from '../shop.ts'
import { editedResult, latestRequest, type TicketFile } from '../ticket-file.ts'
import { askedIn, productIn } from './questions.ts'
import { ideasFor } from './renders.ts'

/** What a run of the plan has to make, job by job. */
export const workOfPlan = ({ planSteps }: Pick<Plan, 'planSteps'>) =>
  planSteps.flatMap(({ cost, args }) => (cost === 'paid' ? (workOf(args) ?? []) : []))

/** What a ticket's own run makes; nothing for one that only reads figures. */
export const workOfRun = ({ plans }: TicketFile): Work | undefined => {
  const plan = plans.at(-1)
  return plan && workOfPlan(plan)[0]
}

/** "3 videos", "1 picture". */
export const amountOf = ({ media, count }: Pick<Work, 'media' | 'count'>) =>
  `${count} ${media === 'video' ? 'video' : 'picture'}${count === 1 ? '' : 's'}`

const nameOf = (slug: string | null, shop: Shop) => {
  const product = shop.product(slug)
  return product ? `the ${product.name}` : 'your product'
}

/** "3 videos of the Hearth candle" */
export const whatOf = (work: Pick<Work, 'media' | 'count' | 'product'>, shop: Shop) =>
  `${amountOf(work)} of ${nameOf(work.product, shop)}`

export function planFor(file: TicketFile, at: string, shop: Shop): Plan {
  const request = latestRequest(file)
  const work = workAsked(file, shop)
  const planSteps = work.length > 0 ? makingSteps(work, shop) : FIGURES_STEPS
  return {
    id: `${file.id}-plan-${file.plans.length + 1}`,
    ticketId: file.id,
    requestId: request.id,
    revision: request.revision,
    ...(work.length > 0 ? makingWords(work, shop) : FIGURES_WORDS),
    steps: planSteps.map(({ label }) => label),
    assumptions: work.some(({ media }) => media === 'video') ? ['Upright, 9:16', 'With music'] : [],
    inYourWords: ownWords(file, shop),
    references: [],
    change:
      editedResult(file) === undefined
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

function workAsked(file: TicketFile, shop: Shop): Work[] {
  const { answers } = latestRequest(file)
  const { media, products, seconds } = askedIn(file, shop)
  // An idea that was chosen for one product says nothing about the others.
  const ideaFor = (kind: Media, product: string | null) =>
    shop.ideas(kind, product).find(({ title }) => title === answers.idea)?.title ?? null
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

/** Three videos of two products are two of the first and one of the second. */
const shareOf = (count: number, products: number, place: number) =>
  Math.max(Math.ceil((count - place) / products), 1)

/** What the operator wrote instead of choosing an idea, and about the audience. */
function ownWords(file: TicketFile, shop: Shop) {
  const { idea, audience } = latestRequest(file).answers
  const ideas = [...shop.creatives('video', null), ...shop.creatives('image', null)]
  return [idea, audience].filter(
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

export function makingWords(work: Work[], shop: Shop) {
  const openings = work.map((job) => ({ job, ideas: ideasFor(job, undefined, shop) }))
  return {
    title: openings[0]?.ideas[0]?.title ?? 'A fresh start',
    brief:
      openings.length === 1
        ? openings.map(({ job, ideas }) => `${startOf(ideas)} ${endOf(job, shop)}`).join('')
        : openings
            .map(({ job, ideas }) => `For ${nameOf(job.product, shop)}: ${quoted(ideas)}.`)
            .join(' '),
    willDo: `Makes ${LIST.format(work.map((job) => whatOf(job, shop)))}.`,
  }
}

const LIST = new Intl.ListFormat('en-GB')

const quoted = (ideas: Creative[]) =>
  LIST.format(ideas.map(({ title }) => `“${title.replace(/\.$/, '')}”`))

const startOf = (ideas: Creative[]) =>
  ideas.length === 1 ? ideas[0]?.line : `Each starts its own way: ${quoted(ideas)}.`

function endOf({ media, product }: Work, shop: Shop) {
  const shown = shop.product(product)
  if (!shown) return 'Your product has the last word.'
  const price = media === 'video' ? 'The last shot is for the price' : 'The price stands small below'
  return `${shown.about} ${price}, ${shown.price}.`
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
