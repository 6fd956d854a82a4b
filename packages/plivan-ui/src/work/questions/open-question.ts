import type { QuestionItem } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import type { QuestionWalk } from '../../core/store/question-walk.ts'
import { ROW_OPTIONS } from '../constants.ts'
import { GENERATING_COPY } from '../jobs/generating-copy.ts'
import './keep-answers.ts'
import { pendingQuestion } from './pending-question.ts'
import { currentItem, draftFor, pickedOf, stepCount, stepperItems } from './question-walk.ts'

/** The question that a chat asks now, as a row of the generating panel shows it. */
export interface OpenQuestion {
  /** The chat or the job that asks. */
  ticketId: string
  messageId: string
  text: string
  /** "Question 1 of 3", for a form. */
  step: string | null
  options: { id: string; label: string }[]
  /** Whether the question can only be answered in the chat. */
  inChat: boolean
}

/** The operator's progress with the chat's question, or null if there is none. */
export function walkOf(snapshot: TicketSnapshot, walk: QuestionWalk | undefined) {
  const pending = pendingQuestion(snapshot)
  if (!pending?.question) return null
  const items = stepperItems(pending.question, pending.id)
  const draft = draftFor(pending, walk)
  const picked = pickedOf(draft)
  const current = currentItem(items, picked, draft.done)
  const isForm = (pending.question.questions ?? []).length > 0
  return current && { pending, items, draft, picked, current, form: isForm }
}

function openQuestionOf(
  snapshot: TicketSnapshot,
  walk: QuestionWalk | undefined,
): OpenQuestion | null {
  const found = walkOf(snapshot, walk)
  if (!found) return null
  const { pending, items, draft, picked, current, form } = found
  const { place, total } = stepCount(items, picked, draft.done)
  const options = pickAnswers(current) ? current.options.slice(0, ROW_OPTIONS) : []
  return {
    ticketId: snapshot.ticket.id,
    messageId: pending.id,
    text: current.text.trim() || pending.text?.trim() || '',
    step: form && total > 1 ? GENERATING_COPY.steps.questionStep(place, total) : null,
    options: options.map(({ id, label }) => ({ id, label })),
    inChat: options.length === 0,
  }
}

/**
 * Whether one press answers the step. If it asks about a photo, the operator has to see the photo
 * in the chat first.
 */
export const pickAnswers = ({ type, multiSelect, options, photo }: QuestionItem) =>
  type === 'options' && !multiSelect && options.length > 0 && !photo

export type OpenQuestions = Readonly<Record<string, OpenQuestion>>
export const NO_QUESTIONS: OpenQuestions = {}

/** By the id of the chat or job that asks. Returns `was` if nothing changed, to avoid a render. */
export function openQuestions(
  snapshots: AccountData['snapshots'],
  walks: AccountData['walks'],
  was: OpenQuestions = NO_QUESTIONS,
): OpenQuestions {
  const open = Object.entries(snapshots).flatMap(([id, snapshot]) => {
    const question = openQuestionOf(snapshot, walks[id])
    const before = was[id]
    return question ? [[id, before && isSame(before, question) ? before : question] as const] : []
  })
  const isUnchanged =
    open.length === Object.keys(was).length && open.every(([id, question]) => was[id] === question)
  return isUnchanged ? was : Object.fromEntries(open)
}

/**
 * Comparing the JSON is enough, since both objects are created here with their fields in the same
 * order.
 */
const isSame = (a: OpenQuestion, b: OpenQuestion) => JSON.stringify(a) === JSON.stringify(b)
