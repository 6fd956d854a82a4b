import type { QuestionItem } from '@plivan/contract/records/message.ts'
import type { StepAnswer } from '../../core/store/question-walk.ts'
import type { AttachmentDraft } from '../compose/drafts/attachment-draft.ts'

/** Where the operator is with a question, and all that can be done there. */
export interface Stepper {
  /** The id of the message that asks. */
  questionId: string
  current: QuestionItem
  /** The answer to the present step so far. */
  draft: StepAnswer
  /** The number of the present step, and of all steps that are asked. */
  place: number
  total: number
  /** The present step was answered before, and others follow it. */
  canGoForward: boolean
  /** The files of a step that asks for one. */
  files: readonly AttachmentDraft[]
  /** The last chosen file did not fit the step. */
  badFile: boolean
  pick: (optionId: string) => void
  /** Takes back the pick of a digit that turned out to begin a typed answer. */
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
