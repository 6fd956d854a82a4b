import { type Account, organizationAt } from '../accounts/account.ts'
import {
  addressKey,
  addressKind,
  domainOf,
  isAddress,
  isBusy,
  isShared,
} from '../accounts/address.ts'
import {
  type CodeProof,
  codeFits,
  countWrongCode,
  isLive,
  newProof,
} from '../accounts/code-proof.ts'
import { refuse } from '../http/refuse.ts'
import { sendMail } from '../mail/mail.ts'
import type { Service } from '../module.ts'

/** Checks by a mailed code that an address at a company belongs to the account. */
export interface WorkEmailProof extends CodeProof {
  accountId: string
}

export function startWorkEmail(service: Service, account: Account, typed: string) {
  const { store, secrets, now } = service
  const email = addressKey(typed)
  if (!isAddress(email)) {
    refuse('VALIDATION', 'This is not an email address.', { field: 'email' })
  }
  if (isBusy(email)) refuse('RATE_LIMITED', 'Too many codes. Wait a minute and try again.')
  if (addressKind(email) === 'personal') {
    refuse('PERSONAL_EMAIL', 'Use the address that your company gave you.', { field: 'email' })
  }
  if (isShared(email)) {
    refuse('ROLE_MAILBOX', 'Several people read this mailbox. Use an address of your own.', {
      field: 'email',
    })
  }
  const proof = store.commit((change) => {
    for (const older of store.all('workEmailProofs')) {
      if (older.accountId === account.id) change.remove('workEmailProofs', older.id)
    }
    const id = secrets.token(change.newId('work-email'))
    const code = newProof(email, secrets.code(id), now())
    return change.put('workEmailProofs', { id, accountId: account.id, ...code })
  })
  const company = organizationAt(store, domainOf(email))?.name ?? domainOf(email)
  sendMail(service, {
    to: email,
    subject: 'Confirm your work address',
    text: `Type this code in the application to show that you belong to ${company}. It works for ten minutes.`,
    code: proof.code,
    link: null,
  })
  return { email, challenge: proof.id }
}

interface TypedCode {
  challenge: string
  code: string
}

export function completeWorkEmail({ store, now }: Service, account: Account, typed: TypedCode) {
  const proof = store.get('workEmailProofs', typed.challenge)
  if (proof?.accountId !== account.id || !isLive(proof, now())) {
    return refuse('WORK_EMAIL_EXPIRED', 'This code has run out. Ask for a new one.')
  }
  if (!codeFits(proof, typed.code)) {
    const attemptsLeft = store.commit((change) => countWrongCode(change, 'workEmailProofs', proof))
    refuse('WORK_EMAIL_CODE_INVALID', 'This code is wrong.', { attemptsLeft })
  }
  return store.commit((change) => {
    change.remove('workEmailProofs', proof.id)
    return change.put('accounts', { ...account, workEmail: proof.email })
  })
}
