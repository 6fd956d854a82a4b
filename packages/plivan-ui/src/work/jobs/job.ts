import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { rememberEach } from '../../lib/remember-each.ts'
import type { OpenQuestion } from '../questions/open-question.ts'
import { issuesText } from '../reading/chat-status.ts'
import { jobSource } from '../reading/job-source.ts'
import { pendingPill } from '../reading/running-line.ts'
import { ticketFrames } from '../results/frames.ts'
import { type Media, videoSeconds } from '../results/ticket-media.ts'
import type { Failure } from '../runs/failure-text.ts'
import { progressTarget, usualRunMinutes } from '../runs/progress.ts'
import { liveBandOf } from '../runs/run-bands.ts'
import { type ChatWork, shownRun } from './chat-work.ts'
import { isLiveStatus, type RunRead } from './job-status.ts'
import { JOB_STEPS, jobStepIndex } from './job-steps.ts'
import { jobCount, jobProductName, jobProductOf, jobTitle, mentionedProduct } from './job-title.ts'
import { isLimited } from './run-read.ts'

/**
 * A whole chat with all its jobs, as the generating panel and the Library list it. One of these jobs
 * alone is a `TicketJob`, and its row in the chat a `JobRow`.
 */
export interface Job extends RunRead, Failure {
  /** The chat's id. */
  id: string
  remoteId: string | null
  number: number
  source: ReturnType<typeof jobSource>
  productId: string | null
  productName: string | null
  count: number
  seconds: number | null
  /** Null unless the chat or one of its jobs asks a question and the asker's snapshot is loaded. */
  question: OpenQuestion | null
  /** The tickets that may ask it. */
  askers: readonly string[]
  gate: string | null
  /** How many results wait for a verdict, and the first of them. */
  reviewVideos: number
  reviewFirst: string | null
  /** Held up by Meta's usage limit. */
  limited: boolean
  /** What to say of a finished run of which a part failed. */
  issues: string | null
  /** The text of a run that waits for its turn. */
  waiting: string | null
  /** In percent. The shown value moves towards it step by step. */
  progress: number
  stepIndex: number
  steps: readonly string[]
  thumbUrl: string | null
  thumbIsFrame: boolean
  title: string
  createdAt: string
  updatedAt: string
  finishedAt: string | null
  error: string | null
  dismissedAt: string | null
  /** The server can dismiss failed runs. */
  canDismiss: boolean
  /** The run waits for an answer, not the planner. */
  waitingRun: boolean
}

interface JobProduct {
  slug: string
  name: string
  imageUrl: string | null
}

export interface JobContext {
  products: readonly JobProduct[]
  /** By the id of the chat or job that asks. */
  questions: Readonly<Record<string, OpenQuestion>>
}

type UsualMinutes = Record<Media, number | null>

/** The newest first. */
export function jobsOf(chats: readonly ChatWork[], context: JobContext, now: number): Job[] {
  const cards = chats.map(({ card }) => card)
  const usual: UsualMinutes = {
    video: usualRunMinutes(cards, 'video'),
    image: usualRunMinutes(cards, 'image'),
  }
  return chats
    .flatMap((work) => rowOf(work, context, now, usual) ?? [])
    .sort((a, b) => madeAt(b) - madeAt(a) || b.number - a.number)
}

const madeAt = rememberEach(({ createdAt }: Job) => Date.parse(createdAt))

interface RowAtRest {
  job: Job
  products: JobContext['products']
  question: OpenQuestion | undefined
}

/** Rows that do not move with time, by the work that they stand for. */
const atRest = new WeakMap<ChatWork, RowAtRest>()

/** Thousands of chats may wait, and only those that changed need a new row. */
function rowOf(work: ChatWork, context: JobContext, now: number, usual: UsualMinutes) {
  const { products } = context
  const question = openQuestionAmong(work.askers, context.questions)
  const known = atRest.get(work)
  const isSame = known?.products === products && known.question === question
  if (isSame && shownRun(work, now)) return known.job
  const job = jobOf(work, context, now, usual)
  if (job && !isLiveStatus(job.status)) atRest.set(work, { job, products, question })
  return job
}

/** Null for a chat that the panel does not list. */
function jobOf(
  work: ChatWork,
  { products, questions }: JobContext,
  now: number,
  usual: UsualMinutes = { video: null, image: null },
): Job | null {
  const { card, toReview, askers } = work
  const read = shownRun(work, now)
  if (!read) return null
  const { execution } = card
  const { kind, status } = read
  const productName = jobProductName(card.title)
  const product = jobProductOf(productName, products)
  const count = jobCount(card, kind)
  const frame = ticketFrames(card, kind).find(({ picture }) => picture)?.picture ?? null
  const limited = isLimited(card)
  const asks = read.asks === 'question' || (status === 'waiting_input' && !limited)
  return {
    id: card.id,
    remoteId: card.remoteId,
    number: card.number,
    source: jobSource(card),
    productId: product?.slug ?? null,
    productName,
    count,
    seconds: kind === 'video' ? videoSeconds(card.params) : null,
    question: (asks && openQuestionAmong(askers, questions)) || null,
    askers,
    gate: execution.gate,
    reviewVideos: toReview.length,
    reviewFirst: toReview[0]?.id ?? null,
    limited,
    issues: status === 'ready' ? issuesText(execution) : null,
    waiting: execution.status === 'pending_capacity' ? pendingPill(execution).label : null,
    progress: progressTarget(card, status, now, usual[kind]),
    stepIndex: jobStepIndex(kind, status, liveBandOf(card, kind)),
    steps: JOB_STEPS[kind],
    thumbUrl: frame ?? (product ?? subjectOf(card, products))?.imageUrl ?? null,
    thumbIsFrame: frame !== null,
    title: read.named && productName ? jobTitle(count, kind, productName) : card.title.trim(),
    createdAt: card.createdAt,
    updatedAt: card.updatedAt,
    finishedAt: execution.finishedAt,
    error: execution.error,
    dismissedAt: execution.dismissedAt ?? null,
    canDismiss: execution.dismissedAt !== undefined,
    waitingRun: execution.status === 'waiting_input',
    // Last, because fields that follow a spread are set many times more slowly.
    ...read,
    ...failureOf(execution),
  }
}

const openQuestionAmong = (askers: readonly string[], questions: JobContext['questions']) =>
  askers.map((id) => questions[id]).find((question) => question !== undefined)

const subjectOf = ({ title, latestRequest }: TicketSummary, products: JobContext['products']) =>
  mentionedProduct(`${title} ${latestRequest?.text ?? ''}`, products)

const failureOf = (run: TicketExecution): Required<Failure> => ({
  failureCode: run.failureCode ?? null,
  failureCause: run.failureCause ?? null,
  creditsReturned: run.creditsReturned ?? null,
  creditsHeld: run.creditsHeld ?? null,
  creditsNeeded: run.creditsNeeded ?? null,
  creditsLeft: run.creditsLeft ?? null,
})
