import type { PlivanEvent } from '@plivan/contract/events.ts'
import { readLeniently } from '@plivan/contract/read-leniently.ts'
import { TicketExecutionSchema } from '@plivan/contract/records/execution.ts'

const FailureSchema = TicketExecutionSchema.pick({
  failureCode: true,
  failureCause: true,
  creditsNeeded: true,
  creditsLeft: true,
})

/** Reads why a run failed. Codes that this version does not know are left out. */
export const eventFailure = ({ payload }: PlivanEvent) =>
  readLeniently(FailureSchema, payload)?.data ?? {}
