import type { Plan, PlanStep } from '@plivan/contract/records/plan.ts'
import { argsOf, type Work, workOf } from '../asked-work.ts'
import type { Shop } from '../shop.ts'
import { editedResult, latestRequest, type TicketFile } from '../ticket-file.ts'
import { askedIn, productIn } from './questions.ts'

const NUMBER_WORDS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight']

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

export const nameOf = (product: string | null, shop: Shop) =>
  shop.product(product)?.name ?? 'your product'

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
  const idea = typeof answers.idea === 'string' ? answers.idea : null
  const told = typeof answers.count === 'number' ? { count: answers.count } : {}
  if (editedResult(file) !== undefined) {
    const [asked = { media: 'video' as const }] = media
    return [{ ...asked, count: 1, product: productIn(file, shop), seconds, idea }]
  }
  const about = products.length > 0 ? products : [productIn(file, shop)]
  return media.flatMap((asked) =>
    about.map((product) => ({ ...asked, ...told, product, seconds, idea })),
  )
}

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
      label: `Make ${amountOf(job)} of the ${nameOf(job.product, shop)}`,
      cost: 'paid',
      args: argsOf(job, shop),
    })),
  ]
}

function makingWords(work: Work[], shop: Shop) {
  const [first] = work
  const product = shop.product(first?.product ?? null)
  const [lead] = shop.creatives(first?.media ?? 'video', first?.product ?? null)
  const total = work.reduce((sum, { count }) => sum + count, 0)
  const price = product ? ` and ends on ${product.price}` : ''
  const what = work.map((job) => `${amountOf(job)} of the ${nameOf(job.product, shop)}`)
  return {
    title: first?.idea ?? lead?.title ?? 'A fresh start',
    brief:
      total > 1
        ? `${NUMBER_WORDS[total] ?? total} ways in, one promise. Each opens differently${price}, so you learn which first line stops the scroll.`
        : `${lead?.line ?? 'One clear idea.'} It opens on the product${price}.`,
    willDo: `Makes ${what.join(' and ')}.`,
  }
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
