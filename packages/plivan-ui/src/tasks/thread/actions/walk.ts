import { usePlivan } from '../../../core/store/plivan-store.ts'
import {
  EMPTY_ANSWER,
  type QuestionWalk,
  type StepAnswer,
} from '../../../core/store/question-walk.ts'
import { walkOf } from '../../../work/questions/open-question.ts'
import {
  answerHeld,
  currentItem,
  patchStep,
  pickedOf,
  recordStep,
  reopenLastStep,
} from '../../../work/questions/question-walk.ts'
import { answerOfForm } from '../../model/questions/form-answers.ts'
import { answerQuestion } from './answer.ts'
import type { ThreadDesk } from './thread-desk.ts'

/** The operator's progress through the chat's question, or null if nothing is asked. */
export function walkNow({ ticketId }: ThreadDesk) {
  const { snapshots, walks } = usePlivan.getState()
  const snapshot = snapshots[ticketId]
  return snapshot ? walkOf(snapshot, walks[ticketId]) : null
}

export type Walk = NonNullable<ReturnType<typeof walkNow>>

const keep = ({ ticketId }: ThreadDesk, walk: QuestionWalk) =>
  usePlivan.getState().setWalk(ticketId, walk)

/** Changes the answer to the current step without leaving the step. */
export function fillStep(desk: ThreadDesk, { draft, current }: Walk, change: Partial<StepAnswer>) {
  keep(desk, patchStep(draft, current.id, change))
}

/** Completes the current step with the answer entered so far. Returns whether the step was left. */
export async function nextStep(desk: ThreadDesk) {
  const walk = walkNow(desk)
  if (!walk) return false
  const { text, uploadIds, optionIds } = stepAnswer(walk)
  switch (walk.current.type) {
    case 'text':
      return text.trim() !== '' && record(desk, walk, { text: text.trim() })
    case 'attach':
      return uploadIds.length > 0 && record(desk, walk, { uploadIds })
    default:
      return optionIds.length > 0 && record(desk, walk, { optionIds })
  }
}

export const stepAnswer = ({ draft, current }: Walk) => draft.answers[current.id] ?? EMPTY_ANSWER

/** Completes the current step. If it is the last one, sends the whole answer. */
export async function record(desk: ThreadDesk, walk: Walk, change: Partial<StepAnswer>) {
  const { draft, current, items, pending, form } = walk
  desk.state.setState({ badFile: null })
  const next = recordStep(draft, current.id, change)
  if (!form) {
    const { optionIds, text, uploadIds } = next.answers[current.id] ?? EMPTY_ANSWER
    return answerQuestion(desk, {
      selectedOptionIds: [...optionIds],
      text,
      attachmentIds: [...uploadIds],
    })
  }
  const isLast = !currentItem(items, pickedOf(next), next.done)
  // The last step stays open until the server has accepted the answer, in case the window closes
  // before that.
  keep(desk, isLast ? reopenLastStep(next) : next)
  return isLast ? answerQuestion(desk, answerOfForm(pending.id, next)) : true
}

/** Leaves the step to the agent; a question of one step is skipped as a whole. */
export async function skipStep(desk: ThreadDesk) {
  const walk = walkNow(desk)
  if (!walk) return false
  if (!walk.form) return answerQuestion(desk, { skip: true })
  return record(desk, walk, { ...EMPTY_ANSWER, skipped: true })
}

/** Reopens the previous step, which has kept its answer. */
export function stepBack(desk: ThreadDesk) {
  const walk = walkNow(desk)
  if (!walk) return
  keep(desk, reopenLastStep(walk.draft))
  const last = walk.draft.done.slice(-1)
  desk.state.setState(({ reopened }) => ({ reopened: [...reopened, ...last] }))
}

/** Moves past a step that was already answered, unless that would send the form. */
export async function stepForward(desk: ThreadDesk) {
  const walk = walkNow(desk)
  const before = walk?.draft.answers[walk.current.id]
  if (!walk?.form || !before) return false
  const isHeld = answerHeld(before)
  if (!isHeld && !before.skipped) return false
  const change = isHeld ? {} : { ...EMPTY_ANSWER, skipped: true }
  const next = recordStep(walk.draft, walk.current.id, change)
  if (!currentItem(walk.items, pickedOf(next), next.done)) return false
  return record(desk, walk, change)
}
