import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'
import type { OpenQuestion } from '../questions/open-question.ts'
import { issuesText } from '../reading/chat-status.ts'
import { jobSource } from '../reading/job-source.ts'
import { pendingPill } from '../reading/running-line.ts'
import { ticketFrames } from '../results/frames.ts'
import { videoSeconds } from '../results/ticket-media.ts'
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
  /** The tickets that may ask the question. */
  askers: readonly string[]
  gate: string | null
  /** How many results wait for a verdict, and the first of them. */
  reviewVideos: number
  reviewFirst: string | null
  /** Whether Meta's usage limit holds up the work. */
  limited: boolean
  /** The text for a finished run that partly failed, or null for any other. */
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
  /** Whether the server can dismiss failed runs. */
  canDismiss: boolean
  /** Whether the run itself waits for an answer. False if the question comes from the planner. */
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

interface RowContext extends JobContext {
  now: number
  /** How long a run usually takes. */
  usual: Record<Media, number | null>
}

/** The newest first. */
export function jobsOf(chats: readonly ChatWork[], context: JobContext, now: number): Job[] {
  const cards = chats.map(({ card }) => card)
  const usual = { video: usualRunMinutes(cards, 'video'), image: usualRunMinutes(cards, 'image') }
  const ofRow = { ...context, now, usual }
  return chats
    .flatMap((work) => rowOf(work, ofRow) ?? [])
    .sort((a, b) => madeAt(b) - madeAt(a) || b.number - a.number)
}

const madeAt = memoizeEach(({ createdAt }: Job) => Date.parse(createdAt))

interface RowAtRest {
  job: Job
  products: JobContext['products']
}

/** Caches the rows that do not change with time, by the work that they show. */
const restingRows = new WeakMap<ChatWork, RowAtRest>()

/** Null for a chat that the panel does not list. */
function rowOf(work: ChatWork, context: RowContext) {
  const read = shownRun(work, context.now)
  if (!read) return null
  const { products, questions } = context
  const question = asksQuestion(work.card, read) ? openQuestionAmong(work.askers, questions) : null
  const known = restingRows.get(work)
  // Thousands of chats may wait, and only those that changed need a new row.
  if (known?.products === products && known.job.question === question) return known.job
  const job = jobOf(work, read, question, context)
  if (!isLiveStatus(job.status)) restingRows.set(work, { job, products })
  return job
}

const asksQuestion = (card: TicketSummary, { asks, status }: RunRead) =>
  asks === 'question' || (status === 'waiting_input' && !isLimited(card))

function jobOf(
  { card, toReview, askers }: ChatWork,
  { kind, named, status, waitsAt, asks }: RunRead,
  question: OpenQuestion | null,
  { products, now, usual }: RowContext,
): Job {
  const { execution } = card
  const productName = jobProductName(card.title)
  const product = jobProductOf(productName, products)
  const count = jobCount(card, kind)
  const frame = ticketFrames(card, kind).find(({ picture }) => picture)?.picture ?? null
  return {
    kind,
    named,
    status,
    waitsAt,
    asks,
    id: card.id,
    remoteId: card.remoteId,
    number: card.number,
    source: jobSource(card),
    productId: product?.slug ?? null,
    productName,
    count,
    seconds: kind === 'video' ? videoSeconds(card.params) : null,
    question,
    askers,
    gate: execution.gate,
    reviewVideos: toReview.length,
    // Pictures may still be held back until the videos of their chat are made.
    reviewFirst: (toReview.find(({ step }) => step === execution.gate) ?? toReview[0])?.id ?? null,
    limited: isLimited(card),
    issues: status === 'ready' ? issuesText(execution) : null,
    waiting: execution.status === 'pending_capacity' ? pendingPill(execution).label : null,
    progress: progressTarget(card, status, now, usual[kind]),
    stepIndex: jobStepIndex(kind, status, liveBandOf(card, kind)),
    steps: JOB_STEPS[kind],
    thumbUrl: frame ?? (product ?? subjectOf(card, products))?.imageUrl ?? null,
    thumbIsFrame: frame !== null,
    title: named && productName ? jobTitle(count, kind, productName) : card.title.trim(),
    createdAt: card.createdAt,
    updatedAt: card.updatedAt,
    finishedAt: execution.finishedAt,
    error: execution.error,
    dismissedAt: execution.dismissedAt ?? null,
    canDismiss: execution.dismissedAt !== undefined,
    waitingRun: execution.status === 'waiting_input',
    failureCode: execution.failureCode ?? null,
    failureCause: execution.failureCause ?? null,
    creditsReturned: execution.creditsReturned ?? null,
    creditsHeld: execution.creditsHeld ?? null,
    creditsNeeded: execution.creditsNeeded ?? null,
    creditsLeft: execution.creditsLeft ?? null,
  }
}

const openQuestionAmong = (askers: readonly string[], questions: JobContext['questions']) =>
  askers.map((id) => questions[id]).find((question) => question !== undefined) ?? null

const subjectOf = ({ title, latestRequest }: TicketSummary, products: JobContext['products']) =>
  mentionedProduct(`${title} ${latestRequest?.text ?? ''}`, products)
