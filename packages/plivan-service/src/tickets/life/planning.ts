import type { Answer, Message } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Shop } from '../shop.ts'
import {
  latestRequest,
  openPlan,
  type TicketFile,
  withMessage,
  withRequest,
  withRun,
} from '../ticket-file.ts'
import { callsBefore } from './calls.ts'
import { planFor, workOfPlan } from './plan.ts'
import { nextSubject, questionAbout } from './questions.ts'
import { runNews, type Turn, turn } from './turn.ts'

const movedOn = { type: 'analysis.wait_moved', message: 'Reading what you asked for' } as const

export const readRequestNow = (file: TicketFile, at: string): Turn =>
  turn(withRequest(file, at, { analysisState: 'analysing', analysisWait: null }), movedOn)

/** The planner has read everything: it asks what is missing, or proposes. */
export function askOrPropose(file: TicketFile, at: string, shop: Shop): Turn {
  const subject = nextSubject(file, shop)
  return subject ? ask(file, at, subject, shop) : propose(file, at, shop)
}

function ask(file: TicketFile, at: string, subject: 'product' | 'idea', shop: Shop): Turn {
  const question = questionAbout(subject, file, shop)
  const calls = callsBefore(file, shop)
  const asked = withMessage(file, at, { role: 'agent', text: null, question, calls })
  return turn(withRequest(asked, at, { analysisState: 'waiting_input' }), {
    type: 'agent.asked',
    message: question.text,
  })
}

function propose(file: TicketFile, at: string, shop: Shop): Turn {
  const plan = planFor(file, at, shop)
  const [work] = workOfPlan(plan)
  const calls = callsBefore(file, shop)
  const told = withMessage(file, at, { role: 'agent', text: null, calls })
  const ready = withRequest(told, at, { analysisState: 'ready', analysisRevision: plan.revision })
  return turn(
    {
      ...ready,
      plans: [...file.plans.map(replaced), plan],
      planApprovedAt: null,
      laterAt: null,
      kind: 'agent',
      ...(work && { photoProducts: withProduct(file, at, work.product, shop) }),
      params: work
        ? {
            media: work.media,
            count: work.count,
            ...(work.media === 'video' && {
              video: { duration_sec: work.seconds, aspect: '9:16' },
            }),
          }
        : {},
    },
    { type: 'plan.proposed', message: `The plan is ready: ${plan.title}` },
  )
}

const superseded = (plan: Plan): Plan => ({ ...plan, status: 'superseded' })

/** Of two plans that wait for approval only the later one counts. */
const replaced = (plan: Plan) => (plan.status === 'proposed' ? superseded(plan) : plan)

/** The chat remembers what it is about, so that a follow-up need not say it. */
function withProduct(
  { photoProducts = [] }: TicketFile,
  at: string,
  slug: string | null,
  shop: Shop,
) {
  const product = shop.product(slug)
  if (!product || photoProducts.at(-1)?.product === slug) return photoProducts
  const entry = { key: null, number: null, product: product.slug, productName: product.name, at }
  return [...photoProducts.filter(({ key }) => key !== null), entry]
}

/** What the operator answered, with the answers told by subject. */
export interface Reply {
  answer: Answer
  text: string | null
  attachments: Message['attachments']
  told: JsonObject
}

export function takeAnswer(file: TicketFile, at: string, reply: Reply): Turn {
  const { answer, text, attachments, told } = reply
  const attachmentIds = attachments.flatMap(({ key }) => key ?? [])
  const said = withMessage(file, at, { role: 'user', text, answer, attachments, attachmentIds })
  if (file.execution.status === 'waiting_input') {
    const going = withRun(said, { status: 'running' })
    return turn(going, runNews(going, 'execution.started', 'The work goes on'))
  }
  const answers = { ...latestRequest(file).answers, ...told }
  return turn(
    withRequest(said, at, { analysisState: 'analysing', answers }),
    { type: 'message.sent', message: 'You answered' },
    movedOn,
  )
}

export function approve(file: TicketFile, at: string, userId: string | null): TicketFile {
  const plan = openPlan(file)
  if (!plan) return file
  const approved = {
    ...plan,
    status: 'approved' as const,
    approvedAt: at,
    approvedByUserId: userId,
  }
  return { ...file, plans: [...file.plans.slice(0, -1), approved], planApprovedAt: at }
}

/** A follow-up. What the planner had in hand for the request before is out of date. */
export function followUp(file: TicketFile, at: string, said: Partial<Message>): Turn {
  const before = latestRequest(file)
  const isOpen = openPlan(file) !== undefined || before.analysisState !== 'ready'
  const dropped = isOpen ? withRequest(file, at, { analysisState: 'superseded' }) : file
  const plans = file.plans.map((plan) => (plan === openPlan(file) ? superseded(plan) : plan))
  const revision = before.revision + 1
  const request = {
    ...before,
    id: `${file.id}-request-${revision}`,
    revision,
    kind: 'followup' as const,
    text: said.text ?? '',
    attachmentIds: said.attachmentIds ?? [],
    // An updated plan needs no second round of the same questions.
    answers: isOpen ? before.answers : {},
    analysisState: 'pending' as const,
    analysisError: null,
    analysisRevision: 0,
    analysisWait: null,
    createdAt: at,
    updatedAt: at,
  }
  const asked = {
    ...dropped,
    plans,
    requests: [...dropped.requests, request],
    planApprovedAt: null,
  }
  return turn(
    withMessage(asked, at, { role: 'user', text: null, ...said }),
    { type: 'message.sent', message: 'You wrote' },
    movedOn,
  )
}

export const stopPlanning = (file: TicketFile, at: string): Turn =>
  turn(withRequest(file, at, { analysisState: 'cancelled' }), {
    type: 'analysis.cancelled',
    message: 'You stopped the planning',
  })

export const planAgain = (file: TicketFile, at: string): Turn =>
  turn(
    withRequest(file, at, { analysisState: 'pending', analysisError: null, analysisWait: null }),
    movedOn,
  )
