import type { AnswerItem, Message, QuestionItem } from '@plivan/contract/records/message.ts'
import type { MessageItem } from '../messages/thread-items.ts'

/** The answer to one question of a form. */
export interface AnsweredItem {
  questionId: string
  question: string
  /** A short name of the question. */
  label: string
  /** The chosen options. */
  labels: string[]
  text: string | null
  skipped: boolean
  attachmentKeys: string[]
}

/** The operator's answers to a form, in the order of its questions. */
export function answeredItems(answer: Message, question: Message | null): AnsweredItem[] {
  const form = question?.question?.questions ?? []
  const given = answer.answer?.answers ?? []
  if (form.length === 0) return []
  const placeOf = ({ questionId }: AnswerItem) => {
    const place = form.findIndex(({ id }) => id === questionId)
    return place < 0 ? form.length : place
  }
  return given
    .toSorted((a, b) => placeOf(a) - placeOf(b))
    .map((entry) => answeredItem(entry, form[placeOf(entry)]))
}

function answeredItem(entry: AnswerItem, asked: QuestionItem | undefined): AnsweredItem {
  const { questionId, selectedOptionIds, text, skipped, attachmentKeys = [] } = entry
  return {
    questionId,
    question: asked?.text ?? questionId,
    label: asked?.label || asked?.text || questionId,
    labels: labelsOf(selectedOptionIds, asked?.options),
    text,
    skipped: skipped === true,
    attachmentKeys,
  }
}

/** An option that the question does not list is shown by its id. */
const labelsOf = (ids: readonly string[], options: QuestionItem['options'] = []) =>
  ids.map((optionId) => options.find(({ id }) => id === optionId)?.label ?? optionId)

/** The options picked in the answer to a single question. */
export const pickedLabels = ({ answer }: Message, question: Message | null) =>
  labelsOf(answer?.selectedOptionIds ?? [], question?.question?.options)

/** "Warm and quiet · but not too dark" */
export const answerText = (labels: readonly string[], text: string | null | undefined) =>
  [...labels, text?.trim()].filter(Boolean).join(' · ')

/** One line of the card that lists the answers of a round. */
export interface AnswerLine {
  key: string
  item: MessageItem
  /** Null for the answer to a single question. */
  entry: AnsweredItem | null
  question: string
  answer: string
  skipped: boolean
  /** Whether this is the last line of its message. The message's other files are shown below it. */
  last: boolean
}

export const foldedAnswers = (answers: readonly MessageItem[]): AnswerLine[] =>
  answers.flatMap((item): AnswerLine[] => {
    const { message, question } = item
    const entries = answeredItems(message, question)
    if (entries.length === 0) {
      return [
        {
          key: message.id,
          item,
          entry: null,
          question: question?.question?.text.trim() || question?.text?.trim() || '',
          answer: answerText(pickedLabels(message, question), message.text),
          skipped: message.answer?.skipped === true,
          last: true,
        },
      ]
    }
    return entries.map((entry, place) => ({
      key: `${message.id}-${entry.questionId}-${place}`,
      item,
      entry,
      question: entry.question,
      answer: answerText(entry.labels, entry.text),
      skipped: entry.skipped,
      last: place === entries.length - 1,
    }))
  })
