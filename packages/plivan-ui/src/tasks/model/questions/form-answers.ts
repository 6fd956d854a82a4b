import type { AnswerTicket } from '@plivan/contract/records/ticket-actions.ts'
import { EMPTY_ANSWER, type QuestionWalk } from '../../../core/store/question-walk.ts'

/** The answers of a form as they are sent, in the order in which they were given. */
const formAnswersOf = ({ answers, done }: QuestionWalk) =>
  done.map((questionId) => {
    const { optionIds, uploadIds, text, skipped } = answers[questionId] ?? EMPTY_ANSWER
    if (skipped) return { questionId, selectedOptionIds: [], attachmentIds: [], skipped }
    const words = text.trim()
    return {
      questionId,
      selectedOptionIds: [...optionIds],
      attachmentIds: [...uploadIds],
      ...(words && { text: words }),
    }
  })

/** The request body that answers a whole form. */
export function answerOfForm(messageId: string, walk: QuestionWalk) {
  const answers = formAnswersOf(walk)
  return {
    messageId,
    selectedOptionIds: [],
    attachmentIds: answers.flatMap(({ attachmentIds }) => attachmentIds),
    answers,
  } satisfies AnswerTicket
}
