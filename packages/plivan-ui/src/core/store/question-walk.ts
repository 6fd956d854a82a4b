/** The operator's answer to one step of a question. */
export interface StepAnswer {
  /** The chosen options, the first one first. */
  readonly optionIds: readonly string[]
  /** The text as typed, not trimmed. */
  readonly text: string
  readonly uploadIds: readonly string[]
  /** The operator skipped the step. */
  readonly skipped: boolean
}

export const EMPTY_ANSWER: StepAnswer = { optionIds: [], text: '', uploadIds: [], skipped: false }

/** How far the operator is with a question of several steps. */
export interface QuestionWalk {
  /** The id of the question's message. An empty one removes the walk. */
  readonly questionId: string
  /** The answers by step id. */
  readonly answers: Readonly<Record<string, StepAnswer>>
  /** The ids of the answered and skipped steps, the first one first. */
  readonly done: readonly string[]
}
