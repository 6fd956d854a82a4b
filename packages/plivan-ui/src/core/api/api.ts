import { accountCalls } from './account-calls.ts'
import { billingCalls } from './billing-calls.ts'
import { creativeCalls } from './creative-calls.ts'
import { flowCalls } from './flow-calls.ts'
import { libraryCalls } from './library-calls.ts'
import { metaCalls } from './meta-calls.ts'
import { shopCalls } from './shop-calls.ts'
import { ticketCalls } from './ticket-calls.ts'

/** All calls that the pages make to the server. A failed call rejects with a `PlivanApiError`. */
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

/** The type for functions that receive the client as an argument. */
export type Api = typeof api
