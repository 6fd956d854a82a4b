/** The operator's answer to one step of a question. */
export interface StepAnswer {
  /** The ids of the chosen options, in the order in which they were chosen. */
  readonly optionIds: readonly string[]
  /** The text as typed, not trimmed. */
  readonly text: string
  readonly uploadIds: readonly string[]
  /** True if the operator skipped the step. */
  readonly skipped: boolean
}

export const EMPTY_ANSWER: StepAnswer = { optionIds: [], text: '', uploadIds: [], skipped: false }

/** The operator's progress through a question with several steps. */
export interface QuestionWalk {
  /** The id of the question's message. An empty id removes the walk. */
  readonly questionId: string
  /** The answers by step id. */
  readonly answers: Readonly<Record<string, StepAnswer>>
  /** The ids of the answered and skipped steps, in order. */
  readonly done: readonly string[]
}
