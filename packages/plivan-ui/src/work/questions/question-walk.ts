import type { Message, Question, QuestionItem } from '@plivan/contract/records/message.ts'
import { EMPTY_ANSWER, type QuestionWalk, type StepAnswer } from '../../core/store/question-walk.ts'

export const NO_WALK: QuestionWalk = { questionId: '', answers: {}, done: [] }

/** The steps of a question. A question without a form has one step. */
export function stepperItems(question: Question | null, messageId = ''): QuestionItem[] {
  if (!question) return []
  const { questions = [], text, options, allowFreeText, multiSelect, photo } = question
  if (questions.length > 0) return questions
  const type = options.length > 0 ? 'options' : 'text'
  return [
    {
      id: messageId,
      type,
      text,
      sub: null,
      label: null,
      options,
      allowFreeText: type === 'text' || allowFreeText,
      multiSelect: multiSelect === true,
      accept: null,
      required: false,
      when: null,
      photo: photo ?? null,
    },
  ]
}

/** The answers to this question so far. */
export const draftFor = ({ id }: Pick<Message, 'id'>, walk: QuestionWalk | undefined) =>
  walk?.questionId === id ? walk : { ...NO_WALK, questionId: id }

/** The options picked in the finished steps. */
export const pickedOf = ({ answers, done }: QuestionWalk) =>
  done.flatMap((stepId) => answers[stepId]?.optionIds ?? [])

/** The step to answer next, or null when none is left. */
export const currentItem = (
  steps: readonly QuestionItem[],
  picked: readonly string[],
  done: readonly string[],
) => askedOf(steps, picked).find(({ id }) => !done.includes(id)) ?? null

/** The number of the current step, and the number of steps that are asked. */
export function stepCount(
  steps: readonly QuestionItem[],
  picked: readonly string[],
  done: readonly string[],
) {
  const asked = askedOf(steps, picked)
  const place = asked.findIndex(({ id }) => !done.includes(id))
  return { place: place < 0 ? asked.length : place + 1, total: asked.length }
}

const askedOf = (steps: readonly QuestionItem[], picked: readonly string[]) =>
  steps.filter(({ when }) => !when || when.some((optionId) => picked.includes(optionId)))

export const answerHeld = ({ optionIds, text, uploadIds }: StepAnswer) =>
  optionIds.length > 0 || text.trim() !== '' || uploadIds.length > 0

/** The answers that the operator typed. */
export const wordsOf = ({ answers }: QuestionWalk) =>
  Object.values(answers).flatMap(({ text }) => text.trim() || [])

/** Changes the answer to a step, which stays open. */
export function patchStep(
  walk: QuestionWalk,
  stepId: string,
  change: Partial<StepAnswer>,
): QuestionWalk {
  const answer = { ...EMPTY_ANSWER, ...walk.answers[stepId], ...change }
  return { ...walk, answers: { ...walk.answers, [stepId]: answer } }
}

/** Saves the answer to a step, and marks the step as finished. */
export function recordStep(
  walk: QuestionWalk,
  stepId: string,
  change: Partial<StepAnswer>,
): QuestionWalk {
  const patched = patchStep(walk, stepId, { skipped: false, ...change })
  return { ...patched, done: [...walk.done, stepId] }
}

/** Opens the last finished step again. */
export const reopenLastStep = (walk: QuestionWalk): QuestionWalk => ({
  ...walk,
  done: walk.done.slice(0, -1),
})
