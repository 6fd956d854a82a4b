import type { PlivanEvent } from '@plivan/contract/events.ts'
import { TicketExecutionSchema } from '@plivan/contract/records/execution.ts'
import { z } from 'zod'

const { failureCode, failureCause, creditsNeeded, creditsLeft } = TicketExecutionSchema.shape

const FailureSchema = z.object({
  failureCode: failureCode.default(null).catch(null),
  failureCause: failureCause.default(null).catch(null),
  creditsNeeded: creditsNeeded.default(null).catch(null),
  creditsLeft: creditsLeft.default(null).catch(null),
})

/** Reads why a run failed. Codes that this version does not know become null. */
export const eventFailure = ({ payload }: PlivanEvent) => FailureSchema.parse(payload)
