import { TicketExecutionSchema } from '@plivan/contract/records/execution.ts'
import { QuestionSchema } from '@plivan/contract/records/message.ts'
import { PlanSchema } from '@plivan/contract/records/plan.ts'
import { VariantSchema } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Desk } from './desk.ts'
import { turn } from './life/turn.ts'
import { openQuestion, withRun, withVariants } from './ticket-file.ts'

/**
 * Accepts some fields of a record and returns them as given. Parsing them would add the defaults of
 * all others.
 */
const someOf = <Schema extends z.ZodObject>(schema: Schema) =>
  z
    .custom<Partial<z.output<Schema>>>(
      (given) => schema.partial().strict().safeParse(given).success,
      {
        error: `Only these fields can be set: ${Object.keys(schema.shape).join(', ')}`,
      },
    )
    .optional()

/** Overrides fields of these records with values that no played story reaches. */
export const OverridesSchema = z.object({
  run: someOf(TicketExecutionSchema),
  /** The first result of the latest step. */
  result: someOf(VariantSchema),
  /** The question that waits for an answer. */
  question: someOf(QuestionSchema),
  /** The latest plan. */
  plan: someOf(PlanSchema),
})

/** Sets the given fields in the chat, or in the first of its jobs. */
export function overrideFields(desk: Desk, id: string, told: z.output<typeof OverridesSchema>) {
  if (!told.run && !told.result && !told.question && !told.plan) return
  const [file = desk.get(id)] = desk.jobsOf(desk.get(id))
  const shown = file.variants.find(({ step }) => step === file.variants.at(-1)?.step)
  const asked = openQuestion(file)
  if (told.result && !shown) refuse('VALIDATION', 'This chat has no results yet.')
  if (told.question && !asked) refuse('VALIDATION', 'This chat asks nothing.')
  const latest = file.plans.at(-1)
  if (told.plan && !latest) refuse('VALIDATION', 'This chat has no plan yet.')

  const changed = withRun(file, told.run ?? {})
  const messages = changed.messages.map((message) =>
    message === asked && message.question
      ? { ...message, question: { ...message.question, ...told.question } }
      : message,
  )
  const plans = changed.plans.map((plan) => (plan === latest ? { ...plan, ...told.plan } : plan))
  const retold = withVariants(
    { ...changed, messages, plans },
    shown ? [{ ...shown, ...told.result }] : [],
  )
  desk.keep(turn(retold, { type: 'ticket.reordered', message: file.title }))
}
