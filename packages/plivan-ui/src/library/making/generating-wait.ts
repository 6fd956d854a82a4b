import { ROUTES } from '../../core/routes.ts'
import type { WorkInMaking } from '../../work/jobs/work-in-making.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

const { flag, head, text, action, caption } = LIBRARY_COPY.waiting

type Waiting = Pick<WorkInMaking, 'id' | 'status' | 'asks' | 'limited' | 'question' | 'noun'>

export interface GeneratingWait {
  kind: 'question' | 'plan' | 'go' | 'frames' | 'review'
  flag: string
  head: string
  text: string
  /** Whether `text` is the chat's own question. */
  asked: boolean
  action: string
  /** The chat in which the operator answers. */
  to: string
  caption: string
}

/** What the work needs from the operator, or null if it needs nothing. */
export function generatingWaitOf(job: Waiting): GeneratingWait | null {
  const to = ROUTES.task(job.id)
  const yes = { head: head.yes, asked: false, caption: caption.yes, to }
  switch (job.status) {
    case 'asking':
      return job.asks === 'plan'
        ? { ...yes, kind: 'plan', flag: flag.plan, text: text.plan, action: action.plan }
        : questionOf(job)
    case 'waiting_input':
      if (!job.limited) return questionOf(job)
      return {
        kind: 'go',
        flag: flag.go,
        head: head.go,
        text: text.go,
        asked: false,
        action: action.go,
        caption: caption.go,
        to,
      }
    case 'awaiting_frames':
      return { ...yes, kind: 'frames', flag: flag.frames, text: text.frames, action: action.frames }
    case 'awaiting_review':
      return {
        ...yes,
        kind: 'review',
        flag: flag.review(job.noun),
        text: text.review(job.noun),
        action: action.review(job.noun),
      }
    case 'writing':
    case 'planning':
    case 'frames':
    case 'rendering':
    case 'ready':
    case 'failed':
      return null
  }
}

function questionOf({ id, question }: Waiting): GeneratingWait {
  const asked = question?.text.trim() ?? ''
  return {
    kind: 'question',
    flag: flag.question,
    head: question?.step ? head.questionStep(question.step) : head.question,
    text: asked || text.question,
    asked: asked !== '',
    action: action.question,
    to: ROUTES.task(id),
    caption: caption.answer,
  }
}
