import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import { type Account, findAccount, userOf, withAddress } from './account.ts'
import { expectProof, readAddress, startProof, type TypedCode } from './address-proof.ts'

const CHANGE = { table: 'emailChanges', code: 'EMAIL_CHANGE' } as const

export function startEmailChange(service: Service, account: Account, typed: string) {
  const to = readAddress(typed)
  expectFree(service, to)
  return startProof(service, CHANGE, account, {
    to,
    subject: 'Confirm your new address',
    text: 'Type this code in the application, and this becomes the address you sign in with. It works for ten minutes.',
  })
}

export function confirmEmailChange(service: Service, account: Account, typed: TypedCode) {
  const { id, email } = expectProof(service, CHANGE, account, typed, 'Save your new address again.')
  // Another person may have signed up with this address since the code was sent.
  expectFree(service, email)
  return userOf(
    service.store.commit((change) => {
      change.remove('emailChanges', id)
      return change.put('accounts', withAddress(account, email))
    }),
  )
}

function expectFree({ store }: Service, email: string) {
  if (!findAccount(store, email)) return
  refuse('EMAIL_TAKEN', 'Another account has this address already.', { field: 'email' })
}
