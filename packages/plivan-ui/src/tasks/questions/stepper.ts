import type { QuestionItem } from '@plivan/contract/records/message.ts'
import type { StepAnswer } from '../../core/store/question-walk.ts'
import type { AttachmentDraft } from '../compose/drafts/attachment-draft.ts'

/** The operator's progress through a question, and the actions available at the current step. */
export interface Stepper {
  /** The id of the message that asks the question. */
  questionId: string
  current: QuestionItem
  /** The answer to the current step so far. */
  draft: StepAnswer
  /** The number of the current step, and the number of all steps. */
  place: number
  total: number
  /** Whether the current step was already answered and others follow it. */
  canGoForward: boolean
  /** The files of a step that asks for one. */
  files: readonly AttachmentDraft[]
  /** Whether the last chosen file did not fit the step. */
  badFile: boolean
  pick: (optionId: string) => void
  /** Removes the choice made with a digit that turned out to begin a typed answer. */
  unpick: () => void
  setText: (text: string) => void
  /** `next`, `skip` and `forward` return whether the step was left. */
  next: () => Promise<boolean>
  skip: () => Promise<boolean>
  forward: () => Promise<boolean>
  back: () => void
  addFiles: (files: readonly File[]) => boolean
  removeFile: () => void
}
