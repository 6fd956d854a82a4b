import { accountCalls } from './account-calls.ts'
import { billingCalls } from './billing-calls.ts'
import { creativeCalls } from './creative-calls.ts'
import { flowCalls } from './flow-calls.ts'
import { libraryCalls } from './library-calls.ts'
import { metaCalls } from './meta-calls.ts'
import { shopCalls } from './shop-calls.ts'
import { ticketCalls } from './ticket-calls.ts'

/** Every call of the server that the pages make. A failed one throws a `PlivanApiError`. */
export const api = {
  ...accountCalls,
  ...billingCalls,
  ...creativeCalls,
  ...shopCalls,
  ...ticketCalls,
  ...flowCalls,
  ...libraryCalls,
  ...metaCalls,
}

/** For what takes the client handed in. */
export type Api = typeof api
