import type { Message } from '@plivan/contract/records/message.ts'
import { useState } from 'react'
import { isUnderWay } from '../compose/drafts/attachment-draft.ts'
import type { DraftsHandle } from '../compose/drafts/use-drafts-of.ts'
import { warnOfMissingFile } from '../compose/drafts/warn-of-missing-file.ts'
import { doneFileIds, isExtraFile } from '../model/questions/step-files.ts'
import { unclearAnswer } from '../model/questions/unclear-answer.ts'
import { canContinue } from './step-rules.ts'
import type { Stepper } from './stepper.ts'

/** Typed text and files, sent with the chat's `submit`. */
interface WrittenAnswer {
  text: string
  attachmentIds: string[]
  typed: true
}

export type SubmitAnswer = (answer: WrittenAnswer) => Promise<boolean>

/** The action of the Continue button at the current step, and whether it is available. */
export function useContinue(
  { question }: Message,
  stepper: Stepper,
  attachments: DraftsHandle,
  onSubmit: SubmitAnswer,
) {
  const [asked, setAsked] = useState<string>()
  const { current, draft, files: zone } = stepper
  const text = draft.text.trim()
  const beside = current.type === 'attach' ? [] : attachments.drafts.filter(isExtraFile)
  const attachmentIds = doneFileIds(beside)
  const able =
    !beside.some(isUnderWay) && canContinue(current, { draft, zone, files: attachmentIds.length })
  /** Identifies the typed text, so that the operator is asked only once whether it is an answer. */
  const hinted = `${current.id}\n${text}`

  async function proceed() {
    if (warnOfMissingFile(beside) || !able) return false
    if (text === '' && attachmentIds.length === 0) return stepper.next()
    const isForm = (question?.questions ?? []).length > 0
    const isBare = draft.optionIds.length === 0 && attachmentIds.length === 0
    if (!isForm && isBare && asked !== hinted && unclearAnswer(text, question)) {
      setAsked(hinted)
      return false
    }
    const sent = await onSubmit({ text, attachmentIds, typed: true })
    if (sent) attachments.remove(...beside.map(({ key }) => key))
    return sent
  }

  return { able, proceed, isUnclear: asked === hinted }
}
