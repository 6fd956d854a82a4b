import { type Json, type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { stateValueBytes } from '../../core/slots/stored-value.ts'

/** Only the newest votes are stored. */
const ASK_FEEDBACK_MAX = 50

const AnswerSchema = z.object({
  text: z.string().catch(''),
  bullets: z
    .array(z.unknown())
    .catch([])
    .transform((bullets) => bullets.filter((bullet) => typeof bullet === 'string')),
})
const VoteSchema = z.object({
  question: z.string(),
  answer: AnswerSchema.catch({ text: '', bullets: [] }),
  vote: z.enum(['good', 'bad']),
  at: z.string().catch(''),
})
const StoredSchema = z.object({ items: z.array(z.unknown()) })

/** The operator's vote on an answer. */
export type AnswerVote = z.infer<typeof VoteSchema>

export const parseFeedbackValue = (value: Json): AnswerVote[] =>
  (StoredSchema.safeParse(value).data?.items ?? []).flatMap(
    (item) => VoteSchema.safeParse(item).data ?? [],
  )

/**
 * Returns the votes in their stored form, newest first. Drops the oldest if there is not enough
 * space.
 */
export function feedbackValueOf(votes: readonly AnswerVote[]): JsonObject {
  let kept = votes.slice(0, ASK_FEEDBACK_MAX).map(shortened)
  while (sizeOf(kept) > STATE_VALUE_MAX_BYTES) {
    kept = kept.slice(0, kept.length - Math.ceil(kept.length / 10))
  }
  return JsonObjectSchema.parse({ items: kept })
}

const sizeOf = (votes: readonly AnswerVote[]) => stateValueBytes({ items: votes })

/** Keeps a single vote from taking up all the space. */
const VOTE_MAX_BYTES = STATE_VALUE_MAX_BYTES / 8

function shortened(vote: AnswerVote): AnswerVote {
  if (sizeOf([vote]) <= VOTE_MAX_BYTES) return vote
  // A character takes up to six bytes in JSON.
  const room = Math.floor(VOTE_MAX_BYTES / 6 / 2) - 100
  const { question, answer } = vote
  return {
    ...vote,
    question: question.slice(0, room),
    answer: { text: answer.text.slice(0, room), bullets: [] },
  }
}
