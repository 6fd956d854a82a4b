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

/** Why a run failed, as far as its event says so in words that this version knows. */
export const eventFailure = ({ payload }: PlivanEvent) => FailureSchema.parse(payload)
