import type { SessionUser } from '@plivan/contract/records/session.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** The sign-in methods of the account. */
export const signInFacts = queryOptions({
  queryKey: ['account', 'sign-in'],
  queryFn: ({ signal }) => api.account.signIn(signal),
})

/** Shows a new name or address on every page, unless another user has signed in since. */
export const rememberUser = (user: SessionUser) =>
  usePlivan.setState(({ session }) =>
    session?.user.id === user.id ? { session: { ...session, user } } : {},
  )
