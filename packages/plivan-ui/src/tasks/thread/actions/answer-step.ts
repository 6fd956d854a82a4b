import type { QuestionItem } from '@plivan/contract/records/message.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { isUnderWay } from '../../compose/drafts/attachment-draft.ts'
import { filesOfStep } from './fill-step.ts'
import type { ThreadDesk } from './thread-desk.ts'
import { THREAD_TOASTS } from './thread-toasts.ts'
import { record, stepAnswer, type Walk, walkNow } from './walk.ts'

/** What the operator sends from the message box or from the field of a card. */
export interface Written {
  text: string
  attachmentIds: readonly string[]
  /**
   * Whether the text comes from the card's own field, where "2" is plain text and not the second
   * option.
   */
  typed?: boolean
}

/** Answers the current step of a form with typed text and files. */
export async function answerStep(desk: ThreadDesk, written: Written) {
  const walk = walkNow(desk)
  if (!walk) return false
  const text = written.text.trim()
  const { attachmentIds } = written
  const uploadIds = attachmentIds.length > 0 ? attachmentIds : stepAnswer(walk).uploadIds
  switch (walk.current.type) {
    case 'text':
      return (text !== '' || attachmentIds.length > 0) && record(desk, walk, { text, uploadIds })
    case 'attach':
      return answerWithFile(desk, walk, text, attachmentIds)
    default:
      return answerWithOption(desk, walk, { ...written, text }, uploadIds)
  }
}

async function answerWithFile(
  desk: ThreadDesk,
  walk: Walk,
  text: string,
  attachmentIds: readonly string[],
) {
  const onItsWay = filesOfStep(desk).find(isUnderWay)
  if (onItsWay) {
    return refuse(THREAD_TOASTS.uploading(onItsWay.progress), 'ticket_answer_file_uploading')
  }
  // The step may still hold the files of a refused answer.
  const uploadIds = [...new Set([...stepAnswer(walk).uploadIds, ...attachmentIds])]
  if (uploadIds.length > 0) return record(desk, walk, { text, uploadIds })
  if (text && walk.current.allowFreeText) return record(desk, walk, { text })
  return refuse(THREAD_TOASTS.addFile, 'ticket_answer_add_file')
}

async function answerWithOption(
  desk: ThreadDesk,
  walk: Walk,
  { text, attachmentIds, typed = false }: Written,
  uploadIds: readonly string[],
) {
  const { current } = walk
  const { optionIds } = stepAnswer(walk)
  const meant = matchOption(current, text, typed)
  if (meant) {
    const others = current.multiSelect ? optionIds.filter((id) => id !== meant.id) : []
    return record(desk, walk, { optionIds: [...others, meant.id], text: '', uploadIds })
  }
  if (text && !current.allowFreeText) return refusePick()
  if (!text && optionIds.length === 0) {
    if (attachmentIds.length === 0) return false
    if (!current.allowFreeText) return refusePick()
  }
  const replaces = text !== '' && !current.multiSelect
  return record(desk, walk, { text, uploadIds, ...(replaces && { optionIds: [] }) })
}

/** An option is identified by its label, or in the message box also by its number. */
export function matchOption({ options }: QuestionItem, text: string, typed: boolean) {
  const words = text.toLowerCase()
  const named = options.find(({ label }) => words !== '' && label.trim().toLowerCase() === words)
  return named ?? (!typed && /^[1-9]$/.test(text) ? options[Number(text) - 1] : undefined)
}

const refusePick = () => refuse(THREAD_TOASTS.pickOne, 'ticket_answer_pick_one')

function refuse(message: string, source: string) {
  showFailure(message, source)
  return false
}
