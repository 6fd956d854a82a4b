import type { FlowSend } from '@plivan/contract/records/flow.ts'
import type { Person } from './crowd.ts'

/** Somebody who signed up on the shop's page. */
export interface Signup extends Pick<Person, 'id' | 'email' | 'phone'> {
  organizationId: string
}

/** A message that an operator sent to themself. */
export interface FlowTestSend extends Pick<
  FlowSend,
  'id' | 'flowId' | 'flowName' | 'stepIndex' | 'channel' | 'toAddress' | 'status'
> {
  organizationId: string
}
