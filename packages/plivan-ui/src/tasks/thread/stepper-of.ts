import { answerHeld, stepCount } from '../../work/questions/question-walk.ts'
import type { AttachmentDraft } from '../compose/drafts/attachment-draft.ts'
import { fileSource, zoneFiles } from '../model/questions/step-files.ts'
import type { Stepper } from '../questions/stepper.ts'
import {
  addStepFile,
  pickOption,
  removeStepFile,
  typeAnswer,
  unpickOption,
} from './actions/fill-step.ts'
import type { ThreadDesk } from './actions/thread-desk.ts'
import { nextStep, skipStep, stepAnswer, stepBack, stepForward, type Walk } from './actions/walk.ts'

/** The state and actions that the card of a chat's question needs. */
export function stepperOf(
  desk: ThreadDesk,
  walk: Walk,
  drafts: readonly AttachmentDraft[],
  badFile: string | null,
): Stepper {
  const { pending, items, draft, picked, current } = walk
  const { place, total } = stepCount(items, picked, draft.done)
  const answer = stepAnswer(walk)
  return {
    questionId: pending.id,
    current,
    draft: answer,
    place,
    total,
    canGoForward: place < total && (answerHeld(answer) || answer.skipped),
    files: zoneFiles(drafts, pending.id, current),
    badFile: badFile === fileSource(pending.id, current),
    pick: (optionId) => pickOption(desk, optionId),
    unpick: () => unpickOption(desk),
    setText: (text) => typeAnswer(desk, text),
    next: () => nextStep(desk),
    skip: () => skipStep(desk),
    forward: () => stepForward(desk),
    back: () => stepBack(desk),
    addFiles: (files) => addStepFile(desk, files),
    removeFile: () => removeStepFile(desk),
  }
}
