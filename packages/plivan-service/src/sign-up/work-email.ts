import { type Account, organizationAt } from '../accounts/account.ts'
import { expectProof, readAddress, startProof, type TypedCode } from '../accounts/address-proof.ts'
import { addressKind, domainOf, isSharedMailbox } from '../accounts/address.ts'
import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'

const WORK_EMAIL = { table: 'workEmailProofs', code: 'WORK_EMAIL' } as const

export function startWorkEmail(service: Service, account: Account, typed: string) {
  const to = readAddress(typed)
  if (addressKind(to) === 'personal') {
    refuse('PERSONAL_EMAIL', 'Use the address that your company gave you.', { field: 'email' })
  }
  if (isSharedMailbox(to)) {
    refuse('ROLE_MAILBOX', 'Several people read this mailbox. Use an address of your own.', {
      field: 'email',
    })
  }
  const company = organizationAt(service.store, domainOf(to))?.name ?? domainOf(to)
  return startProof(service, WORK_EMAIL, account, {
    to,
    subject: 'Confirm your work address',
    text: `Type this code in the application to show that you belong to ${company}. It works for ten minutes.`,
  })
}

export function completeWorkEmail(service: Service, account: Account, typed: TypedCode) {
  const { id, email } = expectProof(service, WORK_EMAIL, account, typed, 'Ask for a new one.')
  return service.store.commit((change) => {
    change.remove('workEmailProofs', id)
    return change.put('accounts', { ...account, workEmail: email })
  })
}
