import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { EMPTY_ANSWER } from '../../core/store/question-walk.ts'
import { pickAnswers, walkOf } from '../../work/questions/open-question.ts'
import { currentItem, NO_WALK, pickedOf } from '../../work/questions/question-walk.ts'
import { answerOfForm } from '../model/questions/form-answers.ts'

/**
 * Answers a chat's question with an option in its row. Returns "stale" if the question has changed
 * and "next" if the form has another step; in both cases nothing is sent. Throws if the server
 * refuses.
 */
export async function answerFromRow(
  ticketId: string,
  messageId: string,
  optionId: string,
): Promise<'stale' | 'next' | 'sent'> {
  const { snapshots, walks, setWalk, setSnapshot } = usePlivan.getState()
  const snapshot = snapshots[ticketId]
  const found = snapshot && walkOf(snapshot, walks[ticketId])
  if (found?.pending.id !== messageId) return 'stale'
  const { current, items, draft, form } = found
  if (!pickAnswers(current) || !current.options.some(({ id }) => id === optionId)) return 'stale'

  const walk = {
    ...draft,
    answers: { ...draft.answers, [current.id]: { ...EMPTY_ANSWER, optionIds: [optionId] } },
    done: [...draft.done, current.id],
  }
  if (form && currentItem(items, pickedOf(walk), walk.done)) {
    setWalk(ticketId, walk)
    return 'next'
  }
  const answer = form
    ? answerOfForm(messageId, walk)
    : { messageId, selectedOptionIds: [optionId], attachmentIds: [] }
  setSnapshot(await api.tickets.answer(ticketId, answer))
  // The next question may already be open, with answers of its own.
  if (usePlivan.getState().walks[ticketId]?.questionId === messageId) setWalk(ticketId, NO_WALK)
  return 'sent'
}
