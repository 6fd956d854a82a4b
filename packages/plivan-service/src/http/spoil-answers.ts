import { TicketExecutionSchema } from '@plivan/contract/records/execution.ts'
import { LibraryItemSchema } from '@plivan/contract/records/library.ts'
import { MessageSchema, QuestionSchema } from '@plivan/contract/records/message.ts'
import { MetaCampaignSchema } from '@plivan/contract/records/meta-tree.ts'
import { PlanSchema } from '@plivan/contract/records/plan.ts'
import { SessionSchema } from '@plivan/contract/records/session.ts'
import { TicketSummarySchema } from '@plivan/contract/records/ticket.ts'
import { VariantSchema } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import type { ServiceModule } from '../module.ts'

const RECORDS = [
  SessionSchema,
  TicketSummarySchema,
  TicketExecutionSchema,
  PlanSchema,
  MessageSchema,
  QuestionSchema,
  VariantSchema,
  LibraryItemSchema,
  MetaCampaignSchema,
]

/**
 * Fields that are not changed: free-form values, lists of a fixed length, and a field whose mere
 * presence has a meaning.
 */
const KEPT_FIELDS = new Set(['value', 'layers', 'args', 'params', 'names', 'dismissedAt'])

/** The optional fields of all records. */
const SIDE_FIELDS = RECORDS.flatMap(({ shape }) => Object.entries(shape))
  .filter(([name, field]) => field.safeParse(undefined).success && !KEPT_FIELDS.has(name))
  .map(([name]) => name)

/** Fields that another version of the server may fill with unknown words. */
const WORD_FIELDS = new Set([
  'caption',
  'column',
  'music',
  'platform',
  'priority',
  'readState',
  'sendMode',
  'visibility',
])

/**
 * Simulates the answers of another version of the server: with null for missing fields, without the
 * fields that are null, with unknown words, and with an unreadable entry in each list.
 */
export function createSpoilingModule(): ServiceModule {
  let isOn = false
  return {
    name: 'spoiling',
    pages(app) {
      app.use('/api/*', async (context, next) => {
        await next()
        const { res } = context
        if (!isOn || !res.ok || !res.headers.get('content-type')?.includes('json')) return
        context.res = Response.json(spoiled(await res.json()))
        // The new response inherits the old one's headers, but has a different length.
        context.res.headers.delete('content-length')
      })
    },
    controls: {
      spoil: {
        about:
          'Answers as another version of the server might, with nulls, new words and odd entries, until {"on": false}',
        run: (body) => void (isOn = body(z.object({ on: z.boolean().default(true) })).on),
      },
    },
  }
}

function spoiled(answer: unknown): unknown {
  if (Array.isArray(answer)) return [typeof answer[0] === 'string' ? 7 : {}, ...answer.map(spoiled)]
  if (typeof answer !== 'object' || answer === null) return answer
  const leftOut = SIDE_FIELDS.filter((name) => !(name in answer)).map((name) => [name, null])
  const fields = Object.entries(answer).flatMap(([name, value]) => {
    if (KEPT_FIELDS.has(name)) return [[name, value]]
    if (value === null) return []
    const isWord = WORD_FIELDS.has(name) && typeof value === 'string'
    return [[name, isWord ? 'unheard-of' : spoiled(value)]]
  })
  return Object.fromEntries([...leftOut, ...fields])
}
