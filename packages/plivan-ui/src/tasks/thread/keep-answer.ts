import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useEffect, useEffectEvent } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { NO_WALK, wordsOf } from '../../work/questions/question-walk.ts'
import { isUnderWay } from '../compose/drafts/attachment-draft.ts'
import { messageFiles } from '../compose/drafts/kept-drafts.ts'
import type { DraftsHandle } from '../compose/drafts/use-drafts-of.ts'
import { handBack } from '../compose/followup/followup-words.ts'
import { isExtraFile } from '../model/questions/step-files.ts'
import { THREAD_TOASTS } from './actions/thread-toasts.ts'

interface Asked {
  /** The question that currently waits for an answer. */
  question: Message | null
  /**
   * Whether the operator's own answer or a stop request is being sent. If it fails, the question
   * returns.
   */
  busy: boolean
  files: DraftsHandle
}

/**
 * Someone else may answer a question while the operator is still writing. The unsent text and files
 * then move to the message box of the chat.
 */
export function useKeepAnswer(
  { ticket, messages }: TicketSnapshot,
  { question, busy, files }: Asked,
) {
  const chatId = ticket.parentId ?? ticket.id
  const walk = usePlivan(({ walks }) => walks[ticket.id])
  const isOver = walk !== undefined && walk.questionId !== '' && walk.questionId !== question?.id
  const beside = question ? [] : files.drafts.filter(isExtraFile)
  const isLeft = !busy && (isOver || beside.length > 0) && !beside.some(isUnderWay)

  const keep = useEffectEvent(() => {
    const words = wordsOf(isOver ? walk : NO_WALK).filter((text) => !isSaid(messages, text))
    const uploads = beside.flatMap(({ upload }) => upload ?? [])
    if (isOver) usePlivan.getState().setWalk(ticket.id, NO_WALK)
    if (!question) files.reset()
    if (words.length > 0) handBack(chatId, words.join('\n'))
    messageFiles(chatId).adopt(uploads)
    if (words.length + uploads.length > 0) toast(THREAD_TOASTS.questionOver)
  })
  useEffect(() => {
    if (!isLeft) return undefined
    // Waits, because the operator's own answer is only cleared just after it was sent.
    const timer = setTimeout(keep)
    return () => clearTimeout(timer)
  }, [isLeft])
}

export const isSaid = (messages: readonly Message[], words: string) =>
  messages.some(({ text, answer }) =>
    [text, answer?.text, ...(answer?.answers ?? []).map((given) => given.text)].some(
      (said) => said?.trim() === words,
    ),
  )
