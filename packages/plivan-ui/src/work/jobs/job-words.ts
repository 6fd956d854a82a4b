import { ROUTES } from '../../core/routes.ts'
import { SAMPLE_STEP } from '../constants.ts'
import type { OpenQuestion } from '../questions/open-question.ts'
import { failureLine } from '../runs/failure-credits.ts'
import { GENERATING_COPY } from './generating-copy.ts'
import { jobCounts } from './generating-counts.ts'
import type { Job } from './job.ts'

const { steps, counted, heads, actions, gates } = GENERATING_COPY

/** The state of a piece of work, in one line. */
export function jobStepLabel(job: Job) {
  switch (job.status) {
    case 'writing':
      return steps.writing
    case 'asking':
      return job.asks === 'plan' ? steps.askingPlan : answerWords(job)
    case 'planning':
      if (job.waiting !== null) return job.waiting
      return job.source === 'chat' ? steps.planningChat : steps.planning[job.kind]
    case 'frames':
      return steps.frames
    case 'awaiting_frames':
      return steps.awaitingFrames
    case 'awaiting_review':
      return steps.awaitingReview(gateNoun(job.gate))
    case 'rendering':
      return job.kind === 'image' ? steps.renderingImage : steps.renderingVideo(job.count)
    case 'ready':
      return job.waitsAt === null ? (job.issues ?? steps.ready) : steps.videosWait
    case 'waiting_input':
      return job.limited ? steps.metaLimit : answerWords(job)
    case 'failed':
      return failureLine(job)
  }
}

const answerWords = ({ question }: Job) => question?.step ?? steps.answer

export const gateNoun = (gate: string | null) => (gate === SAMPLE_STEP ? gates[gate] : gates.other)

/** The heading above all rows, and the number of rows that it refers to. */
export function jobsHead(jobs: readonly Job[]) {
  const { toAnswer, generating, failed } = jobCounts(jobs)
  if (toAnswer > 0) return { text: heads.answer, count: toAnswer, title: counted.toAnswer }
  if (generating > 0) {
    return { text: heads.generating, count: generating, title: counted.generating }
  }
  const allFailed = failed > 0 && failed === jobs.length
  return {
    text: allFailed ? heads.failed : heads.ready,
    count: jobs.length - (allFailed ? 0 : failed),
    title: allFailed ? counted.failed : counted.ready,
  }
}

export interface JobAction {
  kind: keyof typeof actions
  label: string
  /** The address that the button opens. */
  to: string
}

/** The action that a row offers, or null if there is none. */
export function jobAction(job: Job): JobAction | null {
  const chat = ROUTES.task(job.id)
  const leading = (kind: Exclude<JobAction['kind'], 'review'>, to = chat) => ({
    kind,
    label: actions[kind],
    to,
  })
  switch (job.status) {
    case 'awaiting_frames':
      return leading('reviewFrames')
    case 'awaiting_review':
      return { kind: 'review', label: actions.review(gateNoun(job.gate)), to: chat }
    case 'ready':
      if (job.waitsAt === 'images') return leading('reviewImages')
      if (job.waitsAt === null) return leading('openLibrary', ROUTES.libraryWhole)
      return leading(
        'reviewVideos',
        job.reviewFirst ? ROUTES.libraryReviewOf(job.reviewFirst) : chat,
      )
    case 'failed':
      return leading('tryAgain')
    case 'waiting_input':
      return leading(job.limited ? 'openTask' : answerAction(job.question))
    case 'asking':
      return leading(job.asks === 'plan' ? 'seePlan' : answerAction(job.question))
    case 'writing':
    case 'planning':
    case 'frames':
    case 'rendering':
      return job.source === 'chat' ? leading('openChat') : null
  }
}

/** If the row itself can answer the question, the button only has to open the chat. */
function answerAction(question: OpenQuestion | null) {
  if (!question) return 'answer'
  return question.inChat ? 'answerInChat' : 'openChat'
}
