import type { QuestionItem, QuestionOption } from '@plivan/contract/records/message.ts'
import type { StepAnswer } from '../../core/store/question-walk.ts'
import type { StepFile } from '../model/questions/step-files.ts'

/** Longer lists of options are collapsed. */
const ROWS_SHOWN = 5

/** The options to show. Recommended and chosen ones are never hidden. */
export function shownOptions(
  options: readonly QuestionOption[],
  open: boolean,
  chosen: readonly string[] = [],
) {
  const more = open ? [] : options.slice(ROWS_SHOWN)
  const hidesNeeded = more.some(({ id, recommended }) => recommended || chosen.includes(id))
  return hidesNeeded || more.length === 0
    ? { shown: options, more: [] }
    : { shown: options.slice(0, ROWS_SHOWN), more }
}

interface Held {
  draft: StepAnswer
  /** The files of a step that asks for one. */
  zone: readonly Pick<StepFile, 'status'>[]
  /** The number of files that are attached to the answer. */
  files: number
}

/** Whether the answer to the step is complete enough to continue. */
export function canContinue(step: QuestionItem, { draft, zone, files }: Held) {
  const hasWords = draft.text.trim() !== ''
  switch (step.type) {
    case 'text':
      return hasWords || files > 0
    case 'attach': {
      const isThere = zone.every(({ status }) => status === 'done')
      const hasFile = zone.length > 0 ? isThere : draft.uploadIds.length > 0
      return hasFile || (hasWords && step.allowFreeText)
    }
    default:
      return draft.optionIds.length > 0 || files > 0 || (hasWords && step.allowFreeText)
  }
}

export const hasField = ({ type, allowFreeText }: QuestionItem) => type === 'text' || allowFreeText
