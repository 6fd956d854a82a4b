import { refuse } from '../http/refuse.ts'
import { sendMail } from '../mail/mail.ts'
import type { Service } from '../module.ts'
import { type Account, findAccount, userOf, withAddress } from './account.ts'
import { addressKey, isAddress, isBusy } from './address.ts'
import { type CodeProof, codeFits, countWrongCode, isLive, newProof } from './code-proof.ts'

/** Checks by a mailed code that a new address belongs to the account. */
export interface EmailChange extends CodeProof {
  accountId: string
}

/** Mails a code to the new address. This ends an earlier change. */
export function startEmailChange(service: Service, account: Account, typed: string) {
  const { store, secrets, now } = service
  const email = addressKey(typed)
  if (!isAddress(email)) {
    refuse('VALIDATION', 'This is not an email address.', { field: 'email' })
  }
  if (isBusy(email)) refuse('RATE_LIMITED', 'Too many codes. Wait a minute and try again.')
  expectFree(service, email)
  const proof = store.commit((change) => {
    for (const older of store.all('emailChanges')) {
      if (older.accountId === account.id) change.remove('emailChanges', older.id)
    }
    const id = secrets.token(change.newId('email-change'))
    const code = newProof(email, secrets.code(id), now())
    return change.put('emailChanges', { id, accountId: account.id, ...code })
  })
  sendMail(service, {
    to: email,
    subject: 'Confirm your new address',
    text: 'Type this code in the application, and this becomes the address you sign in with. It works for ten minutes.',
    code: proof.code,
    link: null,
  })
  return { email, challenge: proof.id }
}

interface TypedCode {
  challenge: string
  code: string
}

export function confirmEmailChange(service: Service, account: Account, typed: TypedCode) {
  const { store, now } = service
  const proof = store.get('emailChanges', typed.challenge)
  if (proof?.accountId !== account.id || !isLive(proof, now())) {
    return refuse('EMAIL_CHANGE_EXPIRED', 'This code has run out. Save your new address again.')
  }
  if (!codeFits(proof, typed.code)) {
    const attemptsLeft = store.commit((change) => countWrongCode(change, 'emailChanges', proof))
    refuse('EMAIL_CHANGE_CODE_INVALID', 'This code is wrong.', { attemptsLeft })
  }
  // Somebody may have signed up with it meanwhile.
  expectFree(service, proof.email)
  return userOf(
    store.commit((change) => {
      change.remove('emailChanges', proof.id)
      return change.put('accounts', withAddress(account, proof.email))
    }),
  )
}

function expectFree({ store }: Service, email: string) {
  if (!findAccount(store, email)) return
  refuse('EMAIL_TAKEN', 'Another account has this address already.', { field: 'email' })
}
